import { shallowRef } from 'vue'
import { uncut } from '../network/http'
import { memberKnown } from '../session/memberKnown'
import { rootVm } from '../session/setVm'
import { signedInMember } from '../session/signedInMember'
import { mirrorSoon } from '../storage/mirror'
import { endTurn, takeTurn } from './busy'
import { goOnWith } from './faults'
import { createKeptRows, slipKeys } from './keptRows'
import { OPENING_PATIENCE, inTime, isDatabaseSilent, patienceNow } from './inTime'
import { tellOfRoom } from './room'
import { type Row, inRows } from './rows'
import { includes, isSame, isWaiting, joined, plain } from './values'

/*
 * What a member did, in small parts that are kept one by one: a tab, a clock or an old screen can replace
 * only what it changed itself. Each part remembers what the server may hold. That one list answers whether
 * the part waits, whether it may have arrived, and whether another device was here.
 *
 * No stored time decides who is newer.
 */

/** `unclear`: no answer came, so the server may have it or not. */
export type Verdict = 'taken' | 'refused' | 'unclear'

export interface Work<P extends object> {
  /** Reactive. */
  readonly parts: Readonly<Partial<P>>
  /** Whether what `parts` are just taking over was changed in another tab. */
  isFromElsewhere(): boolean
  /** Reactive. `full`: the device has no room, so the newest change exists only in memory. */
  readonly saving: 'saved' | 'waiting' | 'full'
  /** Parts that the server hasn't confirmed. Reactive. */
  readonly waiting: readonly (keyof P & string)[]
  /** Those among them that the server refused as they are. Reactive. */
  readonly refused: readonly (keyof P & string)[]
  /** Parts that were changed both here and elsewhere, with what the server has. Reactive. */
  readonly rivals: Readonly<Partial<P>>
  /** In memory and in the page's storage at once; answers whether the device keeps it. */
  put<K extends keyof P & string>(part: K, mine: P[K]): Promise<boolean>
  /**
   * What the server has; `null` for a part that it lacks. Returns the parts that both sides changed. What is
   * just being written counts as changed: nothing replaces a text under the member's hands.
   *
   * `known`: parts as they were when the server was asked. Where another tab has changed one since, nothing is
   * learnt, and those parts come back.
   */
  learn(
    theirs: { [K in keyof P]?: P[K] | null },
    inUse?: (keyof P)[],
    known?: Partial<P>,
  ): Promise<(keyof P & string)[]>
  /** Decides about a part that both sides changed. */
  choose(part: keyof P & string, mine: boolean): Promise<void>
  /**
   * Sends what waits, one request for an object at a time, in whatever tab. `limit`: its time limit.
   * `only` names what may go now; when left out, all but what was refused.
   */
  send(
    post: (due: Partial<P>) => Promise<Verdict>,
    limit?: number,
    only?: readonly (keyof P & string)[],
  ): Promise<Verdict | 'busy' | 'nothing'>
  /** Forgets what was sent, but nothing that changed meanwhile; without an argument everything. */
  forget(sent?: Partial<P>): Promise<void>
  /** Reads again what other tabs have changed. */
  refresh(): Promise<void>
}

const REQUEST_LIMIT = 30_000
/** A database that hasn't answered by then, in ms, is as good as full. */
const SLOWEST = 10_000
/** So long a request without an answer may still reach the server. */
const STRAY_TIME = 60_000
const isRecent = (time?: number) => time !== undefined && Math.abs(Date.now() - time) < STRAY_TIME
/** So long, in ms, may an answer be older than what the server has taken. */
const BEHIND = 30_000
const formerOf = ({ former }: Row) =>
  former && Math.abs(Date.now() - former.at) < BEHIND ? former.values : []
const isRefused = (row: Row) => isWaiting(row) && row.refused === row.version

type Id = string | number
const keyOf = (words: Id[]) => words.map((word) => encodeURIComponent(word)).join('/') + '/'
const prefixOf = (owner: string, kind: string, object: Id[]): string =>
  keyOf([owner, kind, object.map((id) => encodeURIComponent(id)).join(',')])
/** Until the session is read: nobody may find what was written for nobody. */
const nobody = `nobody-${Date.now()}`
const memberId = () => String(rootVm.global.currentUser?.id ?? nobody)

const opened = new Map<string, ReturnType<typeof createWork>>()

/** The member's work on one object. All who open it in this page share it. */
export async function openWork<P extends object>(kind: string, ...object: Id[]): Promise<Work<P>> {
  await memberKnown()
  const owner = memberId()
  const prefix = prefixOf(owner, kind, object)
  const work = opened.get(prefix) ?? createWork(prefix, owner)
  opened.set(prefix, work)
  await work.read(OPENING_PATIENCE)
  return work as unknown as Work<P>
}

/**
 * Objects of a kind of which the signed-in member has kept work, by the ids that `openWork` takes. `onLate`: the
 * database has answered after all, and may know of more.
 */
export async function keptObjects(kind: string, onLate: () => void): Promise<string[][]> {
  await memberKnown()
  const prefix = keyOf([memberId(), kind])
  const keys = slipKeys(prefix)
  let isLate = false
  const reading = inRows(prefix, (rows) => void (isLate || keys.push(...rows.keys())))
  reading.then(() => isLate && onLate()).catch(() => {})
  await inTime(reading, patienceNow(OPENING_PATIENCE))
  isLate = true
  keys.push(...[...opened.keys()].filter((key) => key.startsWith(prefix)))
  const objects = new Set(keys.map((key) => key.slice(prefix.length).split('/')[0]!))
  return [...objects].map((object) =>
    decodeURIComponent(object)
      .split(',')
      .map((id) => decodeURIComponent(id)),
  )
}

function createWork(prefix: string, owner: string) {
  const { rows, parts, partOf, keyFor, changeRows, ...device } = createKeptRows(prefix)
  const isFull = shallowRef(false)

  async function put(part: string, value: unknown): Promise<boolean> {
    const key = keyFor(part)
    const isKept = await device.write(key, plain(value))
    if (isKept || !isDatabaseSilent()) noteRoom(isKept)
    else setTimeout(() => device.isStored(key) || noteRoom(false), SLOWEST)
    return isKept
  }

  function noteRoom(isThere: boolean): void {
    isFull.value = !isThere
    tellOfRoom(isThere)
  }

  async function learn(
    theirs: Record<string, unknown>,
    inUse: string[] = [],
    known: Record<string, unknown> = {},
  ): Promise<string[]> {
    return changeRows((next) => {
      const changed = Object.keys(known).filter(
        (part) => !isSame(next.get(keyFor(part))?.mine, known[part]),
      )
      if (changed.length) return changed
      for (const [part, value] of Object.entries(theirs)) {
        const key = keyFor(part)
        const row = next.get(key)
        const news = plain(value)
        const at = Date.now()
        if (!row) {
          if (news !== null) next.set(key, { mine: news, version: 1, there: [news], at })
          continue
        }
        const former = formerOf(row)
        // What a copy says that is behind doesn't tell what the server has.
        const isUnsure = isRecent(row.since) || includes(former, news)
        const there = isUnsure ? joined(row.there, [news]) : [news]
        // A server that lacks it was reset: that empties nothing here.
        const ours = [...row.there, ...former, row.mine]
        const isKnown = news === null || includes(ours, news)
        // An older answer may follow a newer one: what the server was known to have is no news.
        const noted = isSame(there, row.there)
          ? row
          : { ...row, there, former: { values: joined(former, row.there), at } }
        if (isKnown) next.set(key, { ...noted, rival: undefined })
        else if (isWaiting(row) || inUse.includes(part)) {
          next.set(key, { ...row, rival: news })
          changed.push(part)
        } else next.set(key, { ...row, mine: news, version: row.version + 1, there, at })
      }
      return changed
    })
  }

  const choose = (part: string, isMine: boolean): Promise<void> =>
    changeRows((next) => {
      const row = next.get(keyFor(part))
      if (row?.rival === undefined) return
      const { rival, ...rest } = row
      const mine = isMine ? row.mine : rival
      next.set(keyFor(part), { ...rest, mine, there: [rival], version: row.version + 1 })
    })

  async function send(
    post: (due: Record<string, unknown>) => Promise<Verdict>,
    limit = REQUEST_LIMIT,
    only?: readonly string[],
  ): Promise<Verdict | 'busy' | 'nothing'> {
    const isOwner = () => String(signedInMember()?.id) === owner
    if (!isOwner()) return 'busy'
    const isWanted = ([key, row]: [string, Row]) =>
      isWaiting(row) &&
      row.rival === undefined &&
      (only ? only.includes(partOf(key)) : !isRefused(row))
    // Who has nothing to send leaves no lock behind when the page closes.
    if (!(await changeRows((next) => [...next].some(isWanted)))) return 'nothing'
    if (!(await takeTurn(prefix, limit))) return 'busy'
    const due = await changeRows((next) => {
      const found = [...next].filter(isWanted)
      const since = Date.now()
      for (const [key, row] of found)
        next.set(key, { ...row, there: joined(row.there, [row.mine]), since })
      return found
    })
    const sent = Object.fromEntries(due.map(([key, { mine }]) => [partOf(key), mine]))
    const isOurs = due.length > 0 && isOwner()
    const verdict = isOurs
      ? await uncut(() => post(sent)).catch(goOnWith<Verdict>('unclear'))
      : 'unsent'
    // Before the rows, as a closing page may get no further: whoever is next sees them changed all the same.
    endTurn(prefix)
    await changeRows((next) => {
      for (const [key, before] of due) {
        const row = next.get(key)
        if (row) next.set(key, judged(row, before, verdict))
      }
    })
    return verdict === 'unsent' ? 'busy' : verdict
  }

  async function forget(sent?: Record<string, unknown>): Promise<void> {
    await changeRows((next) => {
      for (const [key, { mine }] of next) {
        const part = partOf(key)
        if (sent && !(part in sent && isSame(mine, plain(sent[part])))) continue
        next.delete(key)
        device.removeSlip(key)
      }
    })
    mirrorSoon()
  }

  const waiting = () => [...rows].filter(([, row]) => isWaiting(row))
  return {
    parts,
    isFromElsewhere: device.isFromElsewhere,
    get waiting() {
      return waiting().map(([key]) => partOf(key))
    },
    get refused() {
      return [...rows].filter(([, row]) => isRefused(row)).map(([key]) => partOf(key))
    },
    get rivals() {
      const found = [...rows].filter(([, { rival }]) => rival !== undefined)
      return Object.fromEntries(found.map(([key, { rival }]) => [partOf(key), rival]))
    },
    get saving() {
      if (isFull.value) return 'full'
      return waiting().length ? 'waiting' : 'saved'
    },
    put,
    learn,
    choose,
    send,
    forget,
    refresh: () => device.read(),
    read: device.read,
    close: device.close,
  }
}

document.addEventListener('visibilitychange', () => {
  if (!document.hidden) for (const work of opened.values()) void work.refresh()
})
window.addEventListener('pagehide', () => {
  for (const work of opened.values()) work.close()
})

/** `before` is the row as it went out. */
function judged(row: Row, before: Row, verdict: Verdict | 'unsent'): Row {
  if (verdict === 'unclear') return { ...row, since: Date.now() }
  if (verdict === 'taken') {
    // An older one may still be on its way, and would replace this one: it goes out again later.
    const isSure = !isRecent(before.since)
    const former = { values: joined(formerOf(row), before.there), at: Date.now() }
    return isSure
      ? { ...row, there: [before.mine], since: undefined, former }
      : { ...row, since: before.since }
  }
  const refused = verdict === 'refused' ? before.version : row.refused
  return { ...row, there: before.there, since: before.since, refused }
}
