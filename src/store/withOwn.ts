import { mayBeBehind } from '@/commons/network/copies'
import { caughtUp } from './caughtUp'
import { type Id, type Page, listOf, sameId } from './records'

/** What this tab has changed last of one kind, and how that stands now. A reload forgets nothing of it. */
interface Changes {
  at: number
  states: Record<string, unknown>
}

const changesOf = (kind: string): Changes =>
  JSON.parse(sessionStorage.getItem(`own ${kind}`) ?? '{"at":0,"states":{}}')

/** `parts`: ids of rows, or names of one's own. */
export function noteOwn(kind: string, parts: Id[] = ['all'], state: unknown = true): void {
  const { at, states } = changesOf(kind)
  const changed = Object.fromEntries(parts.map((part) => [part, state]))
  const changes: Changes = {
    at: Date.now(),
    states: { ...(mayBeBehind(at) && states), ...changed },
  }
  try {
    sessionStorage.setItem(`own ${kind}`, JSON.stringify(changes))
  } catch {
    // Full storage must not make a failure of what was taken.
  }
}

/** Asks again while the answer may come from a copy of the database that doesn't know yet what was noted. */
export function withOwn<T>(
  kind: string,
  ask: () => Promise<T>,
  isKnownTo: (answer: T, part: string, state: unknown) => boolean,
): Promise<T> {
  const { at, states } = changesOf(kind)
  const changes = Object.entries(states)
  return caughtUp(at, ask, (answer) =>
    changes.every(([part, state]) => isKnownTo(answer, part, state)),
  )
}

/** The same for rows of a list, which needn't have all that was changed. */
export const rowsWithOwn = <R extends { id: Id }>(
  kind: string,
  ask: () => Promise<Page<R>>,
  stateOf: (row: R) => unknown,
): Promise<Page<R>> =>
  withOwn(kind, ask, (rows, id, state) =>
    listOf(rows).every((row) => !sameId(row.id, id) || stateOf(row) === state),
  )
