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
