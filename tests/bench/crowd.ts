import { expect, test, vi } from 'vitest'
import { createApp, ref } from 'vue'
import { createState, routes } from '../../demo/exam'
import { isRunning } from '../../demo/exam/attempts'
import { dice } from '../../demo/kernel/dice'
import { type MemberAsk, type Refusal, find, open, textFields } from '../../demo/kernel/kernel'
import { inRowsOf } from '../disk'
import type { Sender } from '@/commons/keeping/outbox'

/*
 * A hundred phones hand in at the same moment, to a server a hundredth as fast as that of a company of ten thousand.
 * The code of an attempt runs as in the client, in virtual time. `RATE=5` is a server that takes 500 requests a second.
 */

vi.mock('@/i18n', () => {
  const words = new Proxy({}, { get: () => '' })
  const activityStrings = { exam: words, paper: { outcomes: words } }
  return { loadTexts: async () => {}, loadCommonTexts: async () => {}, texts: { activityStrings } }
})
vi.mock('@/commons/screen/feedback', () => ({ toast: async () => {}, messageBox: async () => {} }))
vi.mock('@/commons/storage/mirror', () => ({ mirrorSoon: () => {} }))
vi.mock('@/store/study/sendStudy', () => ({ sendStudy: async () => false }))

const SECOND = 1000
const MINUTE = 60 * SECOND
const PHONES = 100
const EXAM = 'exam-4'
const RATE = Number(process.env.RATE ?? 2)

interface Kind {
  /** Lets all wait in a queue, in place of refusing what is too much. */
  isQueue?: boolean
  /** In seconds, with each refusal. */
  retryAfter?: number
  /** The exam's own line tells of another end. */
  isLineOpen?: boolean
}

const kinds: Record<string, Kind> = {
  refuses: {},
  'refuses for 30 s': { retryAfter: 30 },
  'lets them wait': { isQueue: true },
  'refuses, lines open': { isLineOpen: true },
  'refuses for 30 s, lines open': { retryAfter: 30, isLineOpen: true },
  'lets them wait, lines open': { isQueue: true, isLineOpen: true },
}

const serverClock = open('GET', '/api/v1/system/setting/time', ({ now }) => now)
const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

function createServer({ isQueue, retryAfter }: Kind) {
  const exam = createState()
  const state = { exam, records: { studies: [] } } as unknown as MemberAsk['state']
  const requests = new Map<string, number>()
  /** When the requests of the last seconds came. */
  const offered: number[] = []
  let freeAt = 0

  /** Whether it has time for one more. Under thrice its load it takes a third. */
  async function takes(): Promise<boolean> {
    const now = Date.now()
    offered.push(now)
    while (offered[0]! <= now - 3 * SECOND) offered.shift()
    if (!isQueue) return Math.random() <= (3 * RATE) / offered.length
    freeAt = Math.max(freeAt, now) + SECOND / RATE
    await pause(freeAt - now)
    return true
  }

  function answer(member: MemberAsk['member'], url: string, { method = 'GET', body }: RequestInit) {
    const { pathname, searchParams } = new URL(url)
    const path = pathname.replace(/\/{2,}/g, '/')
    const query = Object.fromEntries(searchParams)
    const form = textFields(body instanceof URLSearchParams ? body : [])
    try {
      const { route, params } = find([...routes, serverClock], path, method)!
      const about = { method, path, params, query, body: form, member, state, now: Date.now() }
      return Response.json(route.handler(about as unknown as MemberAsk))
    } catch (error) {
      const { errorCode, status } = error as Refusal
      return Response.json({ errorCode }, { status })
    }
  }

  const server = {
    requests,
    isBusy: false,
    attempts: () => [...exam.standings.values()].flatMap(({ attempts }) => attempts),
    async fetch(member: MemberAsk['member'], url: string, request: RequestInit): Promise<Response> {
      if (server.isBusy) requests.set(member.id, (requests.get(member.id) ?? 0) + 1)
      await pause(50)
      const isTaken = !server.isBusy || (await takes())
      const headers: HeadersInit = retryAfter ? { 'Retry-After': String(retryAfter) } : {}
      const reply = isTaken
        ? answer(member, url, request)
        : new Response('', { status: 503, headers })
      await pause(50)
      if (request.signal?.aborted) throw new TypeError('given up')
      return reply
    },
  }
  return server
}
type Server = ReturnType<typeof createServer>

/** A phone has its own modules, storage and session. Resolves with what opens the paper there. */
async function createPhone(server: Server, id: string, end: number, { isLineOpen }: Kind) {
  const member = { id, name: id } as MemberAsk['member']
  vi.resetModules()
  vi.doMock('@/commons/keeping/rows', () => ({ inRows: inRowsOf(new Map()) }))
  let sender: Promise<Sender>
  vi.doMock('@/commons/keeping/outbox', async (load) => {
    const { createLine } = await load<typeof import('@/commons/keeping/outbox')>()
    const line = createLine(() => sender)
    return { createLine, sendKept: () => void line() }
  })
  const { rootVm } = await import('@/commons/session/setVm')
  const session = { $store: { state: { login: { isLogin: true } } } }
  Object.assign(rootVm, session, { global: { currentUser: member } })
  const { configureHttp } = await import('@/commons/network/http')
  configureHttp({
    root: 'https://learn.example.com/',
    intercept: (request, send) =>
      send({ ...request, carrier: (url, init) => server.fetch(member, url, init) }),
  })
  const { getExamPaper } = await import('@/store/activity/examPaperActions')
  const { questionsOf, toPaper } = await import('@/store/activity/examPaper')
  const { sendKept } = await import('@/commons/keeping/outbox')
  const { handIn, openAttemptOf } = await import('@/pages/activity/exam/paper/attemptOnScreen')
  const { keepInTouch } = await import('@/pages/activity/exam/paper/keepInTouch')
  const { noteNews, takeNews } = await import('@/pages/activity/exam/paper/visit')
  const { useAskingAgain } = await import('@/pages/activity/exam/paper/useAskingAgain')
  sender = import('@/store/activity/answers/examSender').then(({ sendExams }) => sendExams)
  await sender

  /** As its screen does, which takes the paper's place. */
  function showResult(taken?: number): void {
    noteNews('', taken)
    const { pauses } = takeNews()
    const isMissing = ref(true)
    const ask = async () => {
      await getExamPaper(undefined, { mode: 'detail', examId: EXAM })
      isMissing.value = false
    }
    const setup = () => {
      useAskingAgain(() => isMissing.value, ask, pauses)
      return () => null
    }
    createApp({ setup }).mount(document.createElement('div'))
    if (!pauses.first) void ask().catch(() => {})
  }

  return async () => {
    const exam = await getExamPaper(undefined, { mode: 'answer', examId: EXAM })
    const questions = questionsOf(toPaper(exam).lists)
    const { attempt } = await openAttemptOf(EXAM, exam, questions)
    const openSince = performance.now()
    attempt.show({
      inUse: () => [],
      now: () => Date.now(),
      onMoved() {},
      onOther() {},
      onOutcome: ({ end, taken }) => void (end === 'done' && showResult(taken)),
      lineOpenSince: async () => (isLineOpen ? openSince : undefined),
    })
    sendKept()
    const touch = keepInTouch(attempt)
    if (isLineOpen) touch.askForEnd()
    setTimeout(touch.saveLast, end - MINUTE - Date.now())
    const isOpen = () => attempt.handInState === 'open'
    setTimeout(() => isOpen() && void handIn(attempt, 'time'), end - Date.now())

    const choices = questions.filter(({ subs, type }) => !subs && type === 1)
    function answer(): void {
      if (!isOpen()) return
      const { id } = choices[Math.floor(Math.random() * choices.length)]!
      void attempt.give(id, String(Math.floor(4 * Math.random())))
      setTimeout(answer, (10 + 60 * Math.random()) * SECOND)
    }
    setTimeout(answer, MINUTE * Math.random())
    return attempt
  }
}

test('a crowd hands in', async () => {
  const toFake = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] as const
  vi.useFakeTimers({ toFake: [...toFake, 'performance'] })
  vi.stubGlobal('localStorage', { length: 0, getItem: () => null, setItem() {}, removeItem() {} })
  const rows: Record<string, object> = {}
  for (const [name, kind] of Object.entries(kinds)) {
    const roll = dice(7)
    vi.spyOn(Math, 'random').mockImplementation(() => roll(100_000) / 100_000)
    const server = createServer(kind)
    const end = Date.now() + 7 * MINUTE
    const phones = []
    for (let number = 0; number < PHONES; number++)
      phones.push(await createPhone(server, `member-${number}`, end, kind))
    const opening = phones.map((open) => pause(MINUTE * Math.random()).then(open))
    await vi.advanceTimersByTimeAsync(2 * MINUTE)
    const attempts = await Promise.all(opening)
    for (const one of server.attempts()) one.endTime = end
    const told = Promise.all(attempts.map((one) => one.readTimes()))
    await vi.advanceTimersByTimeAsync(MINUTE)
    await told

    server.isBusy = true
    await vi.advanceTimersByTimeAsync(end - Date.now())
    server.requests.clear()
    for (let waited = 0; waited < 60 && server.attempts().some(isRunning); waited++)
      await vi.advanceTimersByTimeAsync(MINUTE)
    const minutes = server
      .attempts()
      .map(({ submitTime }) => (submitTime ? (submitTime - end) / MINUTE : Infinity))
      .toSorted((one, other) => one - other)
      .map((time) => Number(time.toFixed(1)))
    expect(minutes.at(-1), `${name}: all papers arrive`).toBeLessThan(Infinity)
    const counts = [...server.requests.values()].toSorted((one, other) => one - other)
    rows[name] = {
      'half, min': minutes[49],
      '99 %': minutes[98],
      all: minutes[99],
      'requests each': counts[50],
      'at most': counts.at(-1),
    }
    vi.clearAllTimers()
  }
  console.table(rows)
}, 3_600_000)
