/* What the records of all features have in common. */

/** Ids come as numbers or as texts, and the same one may come as both. */
export type Id = string | number

export const sameId = (one: Id | undefined, other: Id | undefined): boolean =>
  one !== undefined && String(one) === String(other)

/** A page of a list; `recordCount` is the length of the whole one. */
export interface Page<T> {
  items: T[]
  recordCount?: number
}

/** The rows of a page that was asked for, and whether it is the last one. Rows may be missing, or the count. */
export function readPage<T>(
  reply: { [K in keyof Page<T>]?: Page<T>[K] | null } | null | undefined,
  { page, pageSize }: { page: number; pageSize: number },
): { items: T[]; isLast: boolean } {
  const rows = reply?.items ?? []
  const count = Number(reply?.recordCount ?? Infinity)
  return {
    // An empty record would take all rows of a screen away with it.
    items: rows.filter(Boolean),
    isLast: rows.length < pageSize || page * pageSize >= count,
  }
}

/** Some back ends send numbers as texts; codes are compared as numbers. */
export function numbered<T extends object>(record: T, ...fields: (keyof T)[]): T {
  const texts = fields.filter((field) => typeof record[field] === 'string' && record[field])
  return texts.length
    ? { ...record, ...Object.fromEntries(texts.map((field) => [field, Number(record[field])])) }
    : record
}
