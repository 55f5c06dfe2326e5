/* What the records of all features have in common. */

/** Ids come as numbers or as texts, and the same one may come as both. */
export type Id = string | number

export const sameId = (one: Id | undefined, other: Id | undefined): boolean =>
  one !== undefined && String(one) === String(other)

/** A page of a list; `recordCount` is the length of the whole one. */
export interface Page<T> {
  items: T[]
  recordCount?: number
  /** How many rows the server sent, where an action has taken some out or put others in. */
  sent?: number
}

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

/**
 * The rows of a page that was asked for, where the next one begins, and whether there is none. The count may
 * be missing.
 */
export function readPage<T>(
  reply: Listed<T> | { readonly items?: Rows<T>; recordCount?: number | string | null },
  {
    page,
    pageSize,
    start = (page - 1) * pageSize,
  }: { page: number; pageSize: number; start?: number },
): { items: T[]; isLast: boolean; next: number } {
  const count = reply && 'recordCount' in reply ? Number(reply.recordCount ?? Infinity) : Infinity
  const sent = (reply && 'sent' in reply ? reply.sent : undefined) ?? rowsOf(reply).length
  const next = start + sent
  return {
    items: listOf(reply),
    isLast: sent < pageSize || next >= count,
    next,
  }
}

const PART = 50

/** A whole list, for what can't be judged by a part of it. Rows that moved to the next page count once. */
export async function allPages<T extends { id: Id }>(
  ask: (wanted: { page: number; pageSize: number }) => Promise<Listed<T>>,
  pageSize = PART,
): Promise<T[]> {
  const rows = new Map<string, T>()
  for (let page = 1; ; page += 1) {
    const wanted = { page, pageSize }
    const { items, isLast } = readPage(await ask(wanted), wanted)
    const known = rows.size
    for (const row of items) rows.set(String(row.id), row)
    if (isLast || rows.size === known) return [...rows.values()]
  }
}

/** What a record says, to lay it over another one: some back ends write `null` for all else. */
export const filled = <T extends object>(record: T): T =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null)) as T
