import { type UseStore, createStore, promisifyRequest } from 'idb-keyval'

/** One thing that a member did: an answer, a title, a stretch of study. */
export interface Row {
  mine: unknown
  version: number
  /** Every value that the server may hold; `null` stands for one that nobody here knows. */
  there: unknown[]
  /** When it was last sent without a clear answer. */
  since?: number | undefined
  /** What the server has from elsewhere while this one was changed here: the member has yet to choose. */
  rival?: unknown
  /** What the server had before it took the latest change, `at` that time: its copies may say so a little longer. */
  former?: { values: unknown[]; at: number }
  /** The version that the server refused. */
  refused?: number | undefined
  at: number
}

/** Rows by key. A changed row is a new object: that is how it is told from the others. */
export type Rows = Map<string, Row>

let database: UseStore | undefined

/** Resolves once a page that was left is shown again. */
let shown: Promise<void> | undefined
const running = new Set<IDBTransaction>()

/**
 * WebKit puts a page aside as it stands, for a step back. A transaction that is open then keeps every other page out of
 * the database: the ones under way end as if they had failed, and none begins.
 */
window.addEventListener(
  'pagehide',
  ({ persisted }) => {
    shown = new Promise((resolve) => {
      window.addEventListener('pageshow', () => resolve((shown = undefined)), { once: true })
    })
    if (!persisted) return
    for (const one of running) {
      try {
        one.abort()
      } catch {
        // It has just ended.
      }
    }
  },
  true,
)

/**
 * Reads and changes all rows whose keys begin with `prefix` in one transaction: it is the lock between the
 * tabs of a browser, and its rows are on the disk before a killed process could lose them.
 */
export async function inRows(prefix: string, change: (rows: Rows) => void): Promise<void> {
  if (shown) await shown
  database ??= createStore('work', 'rows')
  try {
    await database('readwrite', (table) => {
      const range = IDBKeyRange.bound(prefix, `${prefix}\uffff`)
      const keys = table.getAllKeys(range)
      const values = table.getAll(range)
      values.addEventListener('success', () => {
        const before: Rows = new Map(keys.result.map((key, at) => [String(key), values.result[at]]))
        const after = new Map(before)
        try {
          change(after)
        } catch (error) {
          table.transaction.abort()
          throw error
        }
        for (const [key, row] of after) if (before.get(key) !== row) table.put(row, key)
        for (const key of before.keys()) if (!after.has(key)) table.delete(key)
      })
      const { transaction } = table
      running.add(transaction)
      return promisifyRequest(transaction).finally(() => running.delete(transaction))
    })
  } catch (error) {
    // Some web views lose a connection without a word: the next transaction opens its own.
    database = undefined
    throw error
  }
}
