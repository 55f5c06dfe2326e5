import { type Id, sameId } from '../records'
import { createOwnDeeds } from './ownDeeds'

/**
 * What the member has just written in lists of one kind, and deleted: whoever misses their own words or address there
 * writes them once more. `about`: whose list it is.
 */
export function createOwnRows<T extends { id: Id }>(kind: string) {
  const written = createOwnDeeds<{ rows: T[] }>(kind)
  const deleted = createOwnDeeds<{ isDeleted: true }>(`deleted ${kind}`)
  const isDeleted = ({ id }: T) => Boolean(deleted.of(id))
  /** Without an id nobody sees whether a list has it. */
  const rowsOf = (about: Id) =>
    (written.of(about)?.rows ?? []).filter((row) => row.id && !isDeleted(row))
  return {
    noteWritten: (about: Id, row: T): void =>
      written.note(about, { rows: [row, ...rowsOf(about)] }),
    noteDeleted: (id: Id): void => deleted.note(id, { isDeleted: true }),
    isDeleted,
    /** Those that the list lacks which was just read. */
    missingIn: (about: Id, found: T[]): T[] =>
      rowsOf(about).filter((row) => !found.some(({ id }) => sameId(id, row.id))),
  }
}
