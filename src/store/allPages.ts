import { type Listed, keysOf, readPage } from './records'

const PART = 50

/** A whole list, for what can't be judged by a part of it. Rows that moved to the next page count once. */
export async function allPages<T>(
  ask: (wanted: { page: number; pageSize: number }) => Promise<Listed<T>>,
  { pageSize = PART, keyOf }: { pageSize?: number; keyOf?: (row: T) => unknown } = {},
): Promise<T[]> {
  const rows = new Map<string, T>()
  for (let page = 1, start = 0; ; page += 1) {
    const wanted = { page, pageSize }
    const { items, isWhole, next } = readPage(await ask(wanted), { ...wanted, start })
    const known = rows.size
    const keys = keysOf(items, keyOf)
    for (const [place, row] of items.entries()) rows.set(keys[place]!, row)
    if (isWhole || rows.size === known) return [...rows.values()]
    start = next
  }
}
