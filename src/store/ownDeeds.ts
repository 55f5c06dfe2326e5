import { mayBeBehind, noteBehind } from '@/commons/network/copies'
import { signedInMember } from '@/commons/session/signedInMember'
import { type Id, sameId } from './records'

interface Deed<T> {
  by: Id | undefined
  at: number
  /** Finds its record by itself, and leaves one alone that has it already. */
  redo: (record: T) => unknown
}

/**
 * What the member has just done to records that stand in many places. Those that are read within seconds may come from
 * a copy of the database that is behind: it is done to them again.
 */
export function createOwnDeeds<T extends object>() {
  let deeds: Deed<T>[] = []

  function note(redo: (record: T) => unknown): void {
    deeds = deeds.filter(({ at }) => mayBeBehind(at))
    deeds.push({ by: signedInMember()?.id, at: Date.now(), redo })
  }

  function redone<R extends T>(record: R): R {
    const recent = deeds.filter(({ by, at }) => mayBeBehind(at) && sameId(by, signedInMember()?.id))
    if (!recent.length) return record
    const read = JSON.stringify(record)
    for (const { redo } of recent) redo(record)
    if (JSON.stringify(record) !== read) noteBehind()
    return record
  }

  return { note, redone }
}
