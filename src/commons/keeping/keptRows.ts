import { shallowReactive } from 'vue'
import { keep, kept } from '@/platform/storage'
import { mirrorSoon } from '../storage/mirror'
import { DATABASE_PATIENCE, noteSilence, patienceNow } from './inTime'
import { type Row, type Rows, inRows } from './rows'
import { isSame, isWaiting, joined } from './values'

/** Longer texts stand in the page's storage, which is small, only while the database hasn't got them. */
const SLIP_LENGTH = 2000
const SLIP = 'work/'

/** Keys of what stands in the page's storage. */
export function slipKeys(prefix: string): string[] {
  return Array.from({ length: localStorage.length }, (_, at) => localStorage.key(at)!)
    .filter((key) => key.startsWith(SLIP + prefix))
    .map((key) => key.slice(SLIP.length))
}

/**
 * Brings the rows of one object safely to the device: into the database that all tabs share, and until it
 * has them into the page's storage.
 */
export function createKeptRows(prefix: string) {
  /** This page's copy; the database has the others' changes. */
  const rows = shallowReactive<Rows>(new Map())
  const parts = shallowReactive<Record<string, unknown>>({})
  /** Changed here, and not yet in the database. */
  const unstored = new Set<string>()

  const partOf = (key: string) => decodeURIComponent(key.slice(prefix.length))
  const keyFor = (part: string) => prefix + encodeURIComponent(part)

  function show(next: Rows): void {
    for (const key of rows.keys()) {
      if (next.has(key)) continue
      rows.delete(key)
      delete parts[partOf(key)]
    }
    for (const [key, row] of next) {
      if (rows.get(key) === row) continue
      rows.set(key, row)
      const part = partOf(key)
      if (!(part in parts) || !isSame(parts[part], row.mine)) parts[part] = row.mine
    }
  }

  /** The database's first answer, however late, is what was kept here before. */
  let hasAnswered = false
  let isFromElsewhere = false
  function showOthers(next: Rows): void {
    isFromElsewhere = hasAnswered
    show(next)
    isFromElsewhere = false
  }

  /** A slip covers a closing page, a slow or failed database, and the shell's copy of the page's storage. */
  function writeSlip(key: string, row: Row | undefined, isClosing = false): boolean {
    // What was taken back waits for no server, but the database may still say otherwise.
    const isNeeded = row && (isWaiting(row) || unstored.has(key))
    const text = isNeeded && JSON.stringify({ version: row.version, mine: row.mine })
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
        // Another tab may have sent it since, without an answer.
        const since = Math.max(row.since ?? 0, other.since ?? 0) || undefined
        stored.set(key, { ...row, version, since, there: joined(other.there, row.there) })
      }
    }
  }

  /**
   * Changes the rows, in the database if it answers in time and otherwise in memory; then the database gets
   * them as soon as it can.
   */
  function changeRows<T>(edit: (rows: Rows) => T, patience = DATABASE_PATIENCE): Promise<T> {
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
          showOthers(next)
          apply(next)
          show(next)
        }
        for (const key of result!.touched) unstored.add(key)
        finish()
      }
      const timer = setTimeout(() => (noteSilence(true), inMemory()), patienceNow(patience))
      const finish = () => (clearTimeout(timer), resolve(result!.value))

      let storing: [string, Row | undefined][] = []
      const stored = inRows(prefix, (next) => {
        readSlips(next)
        merge(next)
        showOthers(next)
        hasAnswered = true
        apply(next)
        storing = [...new Set([...unstored, ...result!.touched])].map((key) => [key, next.get(key)])
        show(next)
      })
      const confirm = () => {
        noteSilence(false)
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

  const read = (patience?: number) => changeRows(() => {}, patience)

  let storing: Promise<void> | undefined
  /** Changes of one moment share a transaction. */
  const store = () => (storing ??= Promise.resolve().then(() => ((storing = undefined), read())))

  /** In memory and in the page's storage at once; answers whether the device keeps it. */
  async function write(key: string, mine: unknown): Promise<boolean> {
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
    return isSlipped || !unstored.has(key) || rows.get(key) !== next
  }

  return {
    rows,
    /** What each row says, by its part. */
    parts,
    /** Whether what `parts` are just taking over was changed in another tab. */
    isFromElsewhere: () => isFromElsewhere,
    partOf,
    keyFor,
    changeRows,
    read,
    write,
    isStored: (key: string) => !unstored.has(key),
    removeSlip: (key: string) => localStorage.removeItem(SLIP + key),
    /** The page closes: a transaction that begins now may never end. */
    close() {
      for (const key of unstored) writeSlip(key, rows.get(key), true)
    },
  }
}
