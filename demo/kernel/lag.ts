import type { MemberAsk, State } from './kernel'

/** So long, in ms, do members not find what they have written. */
const LAG = 3000

const ends = (...paths: string[]) => new RegExp(`/(${paths.join('|')})$`)

/** Questions that change something, as the start of a paper or a draw does. */
const CHANGING = ends(
  'exam/front/exam-paper',
  'practice/front/enter(-error)?',
  'game-section/front/enter',
  'start-progress(/[^/]+)?',
  'lottery-activity/lottery',
  'research-record/research',
  '(member-)?mark-score',
  'competition-regist/cancel',
  'approval-template/(operate|revoke)',
  'knowledge/down/[^/]+',
  'face/empty-face',
  'captcha',
)

/** Questions that are posted. */
const POSTED = ends(
  'course-section-progress',
  'course-info-progress',
  'over-exam-time',
  'find-by-ids',
  'find-member-ids',
  'course-info/ids',
  'judge-str',
)

interface Former {
  at: number
  state: State
}

/** What each member finds who has just written something: the state before it. */
export type Lag = Map<string, Former[]>

const isQuestion = ({ method, path }: MemberAsk) =>
  method === 'GET' ? !CHANGING.test(path) : POSTED.test(path)

/** The same request as a copy of the database sees it that is some seconds behind; none if that knows all. */
export function behind(lag: Lag, ask: MemberAsk, lasts = LAG): MemberAsk | undefined {
  const now = performance.now()
  const former = (lag.get(ask.member.id) ?? []).filter(({ at }) => now - at < lasts)
  if (!isQuestion(ask)) {
    lag.set(ask.member.id, [...former, { at: now, state: copyOf(ask.state) }])
    return undefined
  }
  const state = former[0]?.state
  const member = state?.account.members.find(({ id }) => id === ask.member.id)
  return state && member && { ...ask, state, member }
}

const isRecord = (one: unknown): one is object =>
  typeof one === 'object' && one !== null && Object.getPrototypeOf(one) === Object.prototype

/** What the back end remembers of its features. The control, files, and who is signed in are no part of the database. */
function copyOf(state: State): State {
  const copies = new Map<unknown, unknown>()
  const noted = <T>(one: unknown, copy: T) => {
    copies.set(one, copy)
    return copy
  }
  const copied = <T>(one: T): T => (copies.get(one) ?? copy(one)) as T
  function copy(one: unknown): unknown {
    if (one instanceof Map) {
      const map = noted(one, new Map())
      for (const [key, value] of one) map.set(copied(key), copied(value))
      return map
    }
    if (one instanceof Set) {
      const set = noted(one, new Set())
      for (const item of one) set.add(copied(item))
      return set
    }
    if (Array.isArray(one)) {
      const list = noted<unknown[]>(one, [])
      for (const item of one) list.push(copied(item))
      return list
    }
    // Sockets, files and promises are what they are.
    if (!isRecord(one)) return one
    const record = noted<Record<string, unknown>>(one, {})
    for (const [name, value] of Object.entries(one)) record[name] = copied(value)
    return record
  }
  const { control, unknown, faults, requests, files, ...features } = state
  return { ...copied(features), control, unknown, faults, requests, files }
}
