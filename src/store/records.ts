/* What the records of all features have in common. */

/** Ids come as numbers or as texts, and the same one may come as both. */
export type Id = string | number

export const sameId = (one: Id | null | undefined, other: Id | null | undefined): boolean =>
  one !== undefined && one !== null && String(one) === String(other)

/** A page of a list; `recordCount` is the length of the whole one. */
export interface Page<T> {
  items: T[]
  recordCount?: number
  /** How many rows the server sent, where an action has taken some out or put others in. */
  sent?: number
}

type SentPage<T> = Page<T> & { sent: number }

type Rows<T> = readonly (T | null | undefined)[] | null | undefined

/** Back ends send a list by itself or in a page; rows may be missing, or all of it. */
export type Listed<T> = Rows<T> | { readonly items?: Rows<T>; readonly sent?: number }

/** As they were sent, with their holes: for lists that say by its place whom a row is about. */
export const rowsOf = <T>(reply: Listed<T>): readonly (T | null | undefined)[] => {
  const rows = reply && 'items' in reply ? reply.items : reply
  return Array.isArray(rows) ? rows : []
}

/** The records of any list that the back end sent, or of one within a record: never missing, without holes. */
export const listOf = <T>(reply: Listed<T>): T[] =>
  rowsOf(reply).filter((row): row is T => row !== null && row !== undefined)

/** The same page with its rows as `rowOf` makes them. An empty one goes, but still counts as sent. */
export function pageOfRows<T>(reply: Page<T>): SentPage<T>
export function pageOfRows<T, R>(reply: Page<T>, rowOf: (row: T) => R): SentPage<R>
export function pageOfRows<T>(reply: Page<T>, rowOf = (row: T): unknown => row): Page<unknown> {
  const items = listOf(reply).map((row) => rowOf(row))
  return { sent: rowsOf(reply).length, ...reply, items }
}

/** Rows that keep, unseen, what their page says of the whole list. */
export function counted<T>(rows: T[], reply: Listed<unknown>): T[] {
  const { recordCount, sent = rowsOf(reply).length } = (reply ?? {}) as Partial<Page<unknown>>
  return Object.defineProperties(rows, {
    recordCount: { value: recordCount },
    sent: { value: sent },
  })
}

const idOf = (row: unknown) => (row as { id?: unknown } | null)?.id

/**
 * A key for each row, none twice, and the same one on another page. Rows without an id are told apart by all
 * they say; where several have the same one, by their order.
 */
export function keysOf<T>(rows: readonly T[], keyOf: (row: T) => unknown = idOf): string[] {
  const times = new Map<string, number>()
  return rows.map((row) => {
    const own = keyOf(row)
    const key = own || own === 0 ? String(own) : JSON.stringify(row)
    const before = times.get(key) ?? 0
    times.set(key, before + 1)
    return before ? `${key} ${before}` : key
  })
}

/**
 * The rows of a further page that aren't in the list yet: what arrived at its top meanwhile has pushed others
 * to the next page.
 */
export function newRows<T>(
  known: readonly T[],
  more: readonly T[],
  keyOf?: (row: T) => unknown,
): T[] {
  const before = new Set(keysOf(known, keyOf))
  const keys = keysOf(more, keyOf)
  return more.filter((_, place) => !before.has(keys[place]!))
}

interface ReadPage<T> {
  items: T[]
  /** No page follows. */
  isLast: boolean
  /** Not even one of a server whose pages are smaller than was asked for. */
  isWhole: boolean
  /** Where the next page begins. */
  next: number
}

/**
 * The rows of a page that was asked for, and what follows. The count may be missing, and may include rows that
 * the server leaves out: then a short page isn't the last one.
 */
export function readPage<T>(
  reply: Listed<T> | { readonly items?: Rows<T>; recordCount?: number | null },
  {
    page,
    pageSize,
    start = (page - 1) * pageSize,
  }: { page: number; pageSize: number; start?: number },
): ReadPage<T> {
  const count = (reply && 'recordCount' in reply && reply.recordCount) || Infinity
  const sent = (reply && 'sent' in reply ? reply.sent : undefined) ?? rowsOf(reply).length
  const next = start + sent
  const isWhole = !sent || (count < Infinity ? next >= count : sent < pageSize)
  return { items: listOf(reply), isLast: isWhole || start + pageSize >= count, isWhole, next }
}

/** What a record says, to lay it over another one: some back ends write `null` for all else. */
export const filled = <T extends object>(record: T): T =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null)) as T
