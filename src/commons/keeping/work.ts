import { shallowReactive, shallowRef } from 'vue'
import { loadTexts, texts } from '@/i18n'
import { keep, kept } from '@/platform/storage'
import { toast } from '../screen/feedback'
import { memberKnown } from '../session/memberKnown'
import { rootVm } from '../session/setVm'
import { signedInMember } from '../session/signedInMember'
import { mirrorSoon } from '../storage/mirror'
import { type Row, type Rows, inRows } from './rows'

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
  /** Reactive. `full`: the device has no room, so the newest change exists only in memory. */
  readonly saving: 'saved' | 'waiting' | 'full'
  /** Parts that the server hasn't confirmed. Reactive. */
  readonly waiting: readonly (keyof P & string)[]
  /** Parts that were changed both here and elsewhere, with what the server has. Reactive. */
  readonly rivals: Readonly<Partial<P>>
  /** In memory and in the page's storage at once; answers whether the device keeps it. */
  put<K extends keyof P & string>(part: K, mine: P[K]): Promise<boolean>
  /**
   * What the server has; `null` for a part that it lacks. Returns the parts that both sides changed. What is
   * just being written counts as changed: nothing replaces a text under the member's hands.
   */
  learn(
    theirs: { [K in keyof P]?: P[K] | null },
    inUse?: (keyof P)[],
  ): Promise<(keyof P & string)[]>
  /** Decides about a part that both sides changed. */
  settle(part: keyof P & string, mine: boolean): Promise<void>
  /**
   * Sends what waits, one request for an object at a time, in whatever tab. `limit`: its time limit.
   * `only` names what may go now; all when left out.
   */
  send(
    post: (due: Partial<P>) => Promise<Verdict>,
    limit?: number,
    only?: (keyof P & string)[],
  ): Promise<Verdict | 'busy' | 'nothing'>
  /** Forgets what was sent, but nothing that changed meanwhile; without an argument everything. */
  forget(sent?: Partial<P>): Promise<void>
  /** Reads again what other tabs have changed. */
  refresh(): Promise<void>
}

/** Longer texts stand in the page's storage, which is small, only while the database hasn't got them. */
const SLIP_LENGTH = 2000
/** A database that doesn't answer in this time is done without, until it does. */
const DATABASE_PATIENCE = 1000
const OPENING_PATIENCE = 3000
const REQUEST_LIMIT = 30_000
const LONGEST_LIMIT = 300_000
/** So long a request without an answer may still reach the server. */
const STRAY_TIME = 60_000
/** Its value is the time until which a request of this object is under way. */
const BUSY = ''

const SLIP = 'work/'
const written = (value: unknown): string => JSON.stringify(value === '' ? null : (value ?? null))
const isSame = (one: unknown, other: unknown) => written(one) === written(other)
const includes = (values: unknown[], value: unknown) => values.some((one) => isSame(one, value))
const joined = (one: unknown[], other: unknown[]) => [
  ...one,
  ...other.filter((value) => !includes(one, value)),
]
const plain = (value: unknown): unknown => JSON.parse(JSON.stringify(value ?? null))
const isRecent = (time?: number) => time !== undefined && Math.abs(Date.now() - time) < STRAY_TIME
const isWaiting = ({ there, mine }: Row) => there.length !== 1 || !isSame(there[0], mine)
const isDue = (row: Row) => isWaiting(row) && row.rival === undefined && row.refused !== row.version

type Id = string | number
const keyOf = (words: Id[]) => words.map((word) => encodeURIComponent(word)).join('/') + '/'
export const prefixOf = (owner: string, kind: string, object: Id[]): string =>
  keyOf([owner, kind, object.map((id) => encodeURIComponent(id)).join(',')])
/** Until the session is read: nobody may find what was written for nobody. */
const nobody = `nobody-${Date.now()}`
const memberId = () => String(rootVm.global.currentUser?.id ?? nobody)

const MOVED = 'drafts-moved'
let moving: Promise<unknown> | undefined

/** Once on each device. A database that hangs is not waited for. */
function oldMoved(): Promise<unknown> {
  if (localStorage.getItem(MOVED)) return Promise.resolve()
  moving ??= import('./old')
    .then(({ moveOldDrafts }) => moveOldDrafts())
    .then(() => keep(MOVED, 'true'))
    .catch(() => {})
  const patience = new Promise((resolve) => setTimeout(resolve, OPENING_PATIENCE))
  return Promise.race([moving, patience])
}

const opened = new Map<string, ReturnType<typeof createWork>>()

/** The member's work on one object. All who open it in this page share it. */
export async function openWork<P extends object>(kind: string, ...object: Id[]): Promise<Work<P>> {
  await Promise.all([memberKnown(), oldMoved()])
  const owner = memberId()
  const prefix = prefixOf(owner, kind, object)
  const work = opened.get(prefix) ?? createWork(prefix, owner)
  opened.set(prefix, work)
  await work.read(OPENING_PATIENCE)
  return work as unknown as Work<P>
}

/** Objects of a kind of which the signed-in member has kept work, by the ids that `openWork` takes. */
export async function keptObjects(kind: string): Promise<string[][]> {
  await memberKnown()
  const prefix = keyOf([memberId(), kind])
  const keys = slipKeys(prefix)
  await inRows(prefix, (rows) => keys.push(...rows.keys())).catch(() => {})
  const objects = new Set(keys.map((key) => key.slice(prefix.length).split('/')[0]!))
  return [...objects].map((object) =>
    decodeURIComponent(object)
      .split(',')
      .map((id) => decodeURIComponent(id)),
  )
}

function slipKeys(prefix: string): string[] {
  return Array.from({ length: localStorage.length }, (_, at) => localStorage.key(at)!)
    .filter((key) => key.startsWith(SLIP + prefix))
    .map((key) => key.slice(SLIP.length))
}

function createWork(prefix: string, owner: string) {
  /** This page's copy; the database has the others' changes. */
  const rows = shallowReactive<Rows>(new Map())
  const parts = shallowReactive<Record<string, unknown>>({})
  /** Changed here, and not yet in the database. */
  const unstored = new Set<string>()
  const isFull = shallowRef(false)

  const partOf = (key: string) => decodeURIComponent(key.slice(prefix.length))
  const keyFor = (part: string) => prefix + encodeURIComponent(part)
  const own = () => [...rows].filter(([key]) => key !== keyFor(BUSY))

  function show(next: Rows): void {
    for (const key of rows.keys()) {
      if (next.has(key)) continue
      rows.delete(key)
      delete parts[partOf(key)]
    }
    for (const [key, row] of next) {
      if (rows.get(key) === row) continue
      rows.set(key, row)
      const isNews = !isSame(parts[partOf(key)], row.mine)
      if (key !== keyFor(BUSY) && (isNews || !(partOf(key) in parts))) parts[partOf(key)] = row.mine
    }
  }

  /** A slip covers a closing page, a slow or failed database, and the shell's copy of the page's storage. */
  function writeSlip(key: string, row: Row | undefined, isClosing = false): boolean {
    const text = row && isWaiting(row) && JSON.stringify({ version: row.version, mine: row.mine })
    if (text && (isClosing || text.length <= SLIP_LENGTH)) return keep(SLIP + key, text)
    localStorage.removeItem(SLIP + key)
    return false
  }

  function readSlips(stored: Rows): void {
    for (const key of slipKeys(prefix)) {
      const slip = kept<Pick<Row, 'version' | 'mine'>>(SLIP + key)
      const row = stored.get(key)
      if (!slip || slip.version <= (row?.version ?? 0)) continue
      stored.set(key, { there: [null], ...row, ...slip, at: Date.now() })
    }
  }

  /** What changed here and isn't stored yet stands over what the database has. */
  function merge(stored: Rows): void {
    for (const key of unstored) {
      const row = rows.get(key)
      const other = stored.get(key)
      if (!row) stored.delete(key)
      else if (!other) stored.set(key, row)
      else {
        const version = Math.max(
          row.version,
          other.version + (isSame(row.mine, other.mine) ? 0 : 1),
        )
        stored.set(key, { ...row, version, there: joined(other.there, row.there) })
      }
    }
  }

  /**
   * Changes the rows, in the database if it answers in time and otherwise in memory; then the database gets
   * them as soon as it can.
   */
  function turn<T>(edit: (rows: Rows) => T, patience = DATABASE_PATIENCE): Promise<T> {
    return new Promise((resolve) => {
      let result: { value: T; touched: string[] } | undefined
      const apply = (next: Rows) => {
        if (result) return
        const before = new Map(next)
        const value = edit(next)
        const keys = new Set([...before.keys(), ...next.keys()])
        result = { value, touched: [...keys].filter((key) => before.get(key) !== next.get(key)) }
      }
      const inMemory = () => {
        if (!result) {
          const next: Rows = new Map(rows)
          readSlips(next)
          apply(next)
          show(next)
        }
        for (const key of result!.touched) unstored.add(key)
        finish()
      }
      const timer = setTimeout(inMemory, patience)
      const finish = () => (clearTimeout(timer), resolve(result!.value))

      let storing: [string, Row | undefined][] = []
      const stored = inRows(prefix, (next) => {
        readSlips(next)
        merge(next)
        apply(next)
        storing = [...new Set([...unstored, ...result!.touched])].map((key) => [key, next.get(key)])
        show(next)
      })
      const confirm = () => {
        for (const [key, row] of storing) {
          if (rows.get(key) !== row) continue
          unstored.delete(key)
          writeSlip(key, row)
        }
        finish()
      }
      stored.then(confirm, inMemory)
    })
  }

  const read = (patience?: number) => turn(() => {}, patience)

  let storing: Promise<void> | undefined
  /** Changes of one moment share a transaction. */
  const store = () => (storing ??= Promise.resolve().then(() => ((storing = undefined), read())))

  async function put(part: string, value: unknown): Promise<boolean> {
    const key = keyFor(part)
    const mine = plain(value)
    const row = rows.get(key)
    if (row && isSame(row.mine, mine) && !unstored.has(key)) return true
    const slip = kept<Row>(SLIP + key)
    const version = Math.max(row?.version ?? 0, slip?.version ?? 0) + 1
    const next: Row = { there: [null], ...row, mine, version, at: Date.now() }
    unstored.add(key)
    show(new Map(rows).set(key, next))
    const isSlipped = writeSlip(key, next)
    if (isSlipped) mirrorSoon()
    await store()
    const isKept = isSlipped || !unstored.has(key) || rows.get(key) !== next
    isFull.value = !isKept
    tellOfRoom(isKept)
    return isKept
  }

  async function learn(theirs: Record<string, unknown>, inUse: string[] = []): Promise<string[]> {
    return turn((next) => {
      const changed: string[] = []
      for (const [part, value] of Object.entries(theirs)) {
        const key = keyFor(part)
        const row = next.get(key)
        const news = plain(value)
        const at = Date.now()
        if (!row) {
          if (news !== null) next.set(key, { mine: news, version: 1, there: [news], at })
          continue
        }
        const there = isRecent(row.since) ? joined(row.there, [news]) : [news]
        // A server that lacks it was reset: that empties nothing here.
        const isKnown = news === null || includes(row.there, news) || isSame(news, row.mine)
        if (isKnown) next.set(key, { ...row, there, rival: undefined })
        else if (isWaiting(row) || inUse.includes(part)) {
          next.set(key, { ...row, rival: news })
          changed.push(part)
        } else next.set(key, { ...row, mine: news, version: row.version + 1, there, at })
      }
      return changed
    })
  }

  const settle = (part: string, isMine: boolean): Promise<void> =>
    turn((next) => {
      const row = next.get(keyFor(part))
      if (row?.rival === undefined) return
      const { rival, ...rest } = row
      const mine = isMine ? row.mine : rival
      next.set(keyFor(part), { ...rest, mine, there: [rival], version: row.version + 1 })
    })

  async function send(
    post: (due: Record<string, unknown>) => Promise<Verdict>,
    limit = REQUEST_LIMIT,
    only?: string[],
  ): Promise<Verdict | 'busy' | 'nothing'> {
    const isOwner = () => String(signedInMember()?.id) === owner
    if (!isOwner()) return 'busy'
    const due = await turn((next) => {
      const rest = Number(next.get(keyFor(BUSY))?.mine ?? 0) - Date.now()
      // One further ahead than any limit was written under another clock.
      if (rest > 0 && rest <= LONGEST_LIMIT) return 'busy'
      const isWanted = (key: string) =>
        key !== keyFor(BUSY) && (only?.includes(partOf(key)) ?? true)
      const found = [...next].filter(([key, row]) => isWanted(key) && isDue(row))
      if (!found.length) return 'nothing'
      const at = Date.now()
      const until = at + limit
      next.set(keyFor(BUSY), { mine: until, version: until, there: [until], at })
      for (const [key, row] of found)
        next.set(key, { ...row, there: joined(row.there, [row.mine]), since: at })
      return found
    })
    if (typeof due === 'string') return due

    const sent = Object.fromEntries(due.map(([key, { mine }]) => [partOf(key), mine]))
    const verdict = isOwner() ? await post(sent).catch((): Verdict => 'unclear') : 'unsent'
    await turn((next) => {
      next.delete(keyFor(BUSY))
      for (const [key, before] of due) {
        const row = next.get(key)
        if (row) next.set(key, judged(row, before, verdict))
      }
    })
    return verdict === 'unsent' ? 'busy' : verdict
  }

  async function forget(sent?: Record<string, unknown>): Promise<void> {
    await turn((next) => {
      for (const [key, { mine }] of next) {
        const part = partOf(key)
        if (sent && !(part in sent && isSame(mine, plain(sent[part])))) continue
        next.delete(key)
        localStorage.removeItem(SLIP + key)
      }
    })
    mirrorSoon()
  }

  const waiting = () => own().filter(([, row]) => isWaiting(row))
  return {
    parts,
    get waiting() {
      return waiting().map(([key]) => partOf(key))
    },
    get rivals() {
      const found = own().filter(([, { rival }]) => rival !== undefined)
      return Object.fromEntries(found.map(([key, { rival }]) => [partOf(key), rival]))
    },
    get saving() {
      if (isFull.value) return 'full'
      return waiting().length ? 'waiting' : 'saved'
    },
    put,
    learn,
    settle,
    send,
    forget,
    refresh: () => read(),
    read,
    close() {
      for (const key of unstored) writeSlip(key, rows.get(key), true)
    },
  }
}

document.addEventListener('visibilitychange', () => {
  if (!document.hidden) for (const work of opened.values()) void work.refresh()
})
// A transaction that begins while the page closes may never end.
window.addEventListener('pagehide', () => {
  for (const work of opened.values()) work.close()
})

/** `before` is the row as it went out. */
function judged(row: Row, before: Row, verdict: Verdict | 'unsent'): Row {
  if (verdict === 'unclear') return { ...row, since: Date.now() }
  if (verdict === 'taken') {
    // An older one may still be on its way, and would replace this one: it goes out again later.
    const isSure = !isRecent(before.since)
    return isSure
      ? { ...row, there: [before.mine], since: undefined }
      : { ...row, since: before.since }
  }
  const refused = verdict === 'refused' ? before.version : row.refused
  return { ...row, there: before.there, since: before.since, refused }
}

let isRoomMissing = false

/** Once, not at every letter. */
function tellOfRoom(isKept: boolean): void {
  const isNews = !isKept && !isRoomMissing
  isRoomMissing = !isKept
  if (!isNews) return
  void loadTexts()
    .then(() => toast(texts.sharedStrings.storageFull, 4000))
    .catch(() => {})
}
