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

/** Some back ends send numbers as texts; codes are compared as numbers. */
export function numbered<T extends object>(record: T, ...fields: (keyof T)[]): T {
  const texts = fields.filter((field) => typeof record[field] === 'string' && record[field])
  return texts.length
    ? { ...record, ...Object.fromEntries(texts.map((field) => [field, Number(record[field])])) }
    : record
}
