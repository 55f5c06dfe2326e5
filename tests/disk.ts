import type { Rows } from '@/commons/keeping/rows'

export type Transaction = [prefix: string, change: (rows: Rows) => void]

/**
 * Begins a transaction in a database in memory; what it returns ends it. Rows go in and out as copies, as they do
 * in a real one.
 */
export function begin(disk: Rows, ...[prefix, change]: Transaction): () => void {
  const before = structuredClone(new Map([...disk].filter(([key]) => key.startsWith(prefix))))
  const after = new Map(before)
  change(after)
  const written = structuredClone([...after].filter(([key, row]) => before.get(key) !== row))
  return () => {
    for (const key of before.keys()) if (!after.has(key)) disk.delete(key)
    for (const [key, row] of written) disk.set(key, row)
  }
}

/** In the place of the device's `inRows`. */
export const inRowsOf =
  (disk: Rows) =>
  async (...transaction: Transaction): Promise<void> =>
    begin(disk, ...transaction)()
