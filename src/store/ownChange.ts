import { BEHIND, mayBeBehind } from '@/commons/network/copies'
import { signedInMember } from '@/commons/session/signedInMember'
import { kept } from '@/platform/storage'
import { caughtUp } from './caughtUp'
import { type Id, type Page, listOf, sameId } from './records'

interface Change<T> {
  by: Id | undefined
  about: Id
  value: T
  at: number
}

/**
 * Keeps what the member has changed of one kind in the last seconds, such as ratings: copies of the database may not
 * know it yet, and it would be offered again, or taken back. A reload forgets nothing of it.
 */
export function createOwnChange<T>(kind: string) {
  const key = `own-change-${kind}`
  let changes = kept<Change<T>[]>(key, sessionStorage) ?? []

  function keep(later: Change<T>[]): void {
    changes = later
    try {
      if (changes.length) sessionStorage.setItem(key, JSON.stringify(changes))
      else sessionStorage.removeItem(key)
    } catch {
      // Full storage must not make a failure of what was taken.
    }
  }
  /** Those that some copy may not know, of all or of one. */
  const recent = (about?: Id) =>
    changes.filter(
      (one) =>
        mayBeBehind(one.at) &&
        sameId(one.by, signedInMember()?.id) &&
        (about === undefined || sameId(one.about, about)),
    )

  /** It may be personal: nothing of it stays behind, whatever the phone's clock does meanwhile. */
  const endLater = (change: Change<T>) =>
    setTimeout(() => keep(changes.filter((one) => one !== change)), BEHIND)
  changes.forEach(endLater)

  function note(about: Id, value: T): void {
    const others = recent().filter((one) => !sameId(one.about, about))
    const change = { by: signedInMember()?.id, about, value, at: Date.now() }
    keep([...others, change])
    endLater(change)
  }
  /** Nobody knows what has become of it since, or of any of them. */
  const forget = (about?: Id): void =>
    keep(about === undefined ? [] : recent().filter((one) => !sameId(one.about, about)))

  /** Nothing once every copy knows it. */
  const of = (about: Id): T | undefined => recent(about)[0]?.value

  /** Asks again as long as the answer doesn't know of them: of all, or of what was changed `about` one. */
  const knownTo = <A>(
    ask: () => Promise<A>,
    isKnown: (answer: A, value: T, about: Id) => boolean,
    about?: Id,
  ): Promise<A> =>
    caughtUp(recent(about).at(-1)?.at, ask, (answer) =>
      recent(about).every((one) => isKnown(answer, one.value, one.about)),
    )

  /** The same for a list, which needn't have all of them. `valueOf`: how a row stands. */
  const knownToRows = <R extends { id: Id }>(
    ask: () => Promise<Page<R>>,
    valueOf: (row: R) => T | undefined,
  ): Promise<Page<R>> =>
    knownTo(ask, (rows, value, about) =>
      listOf(rows).every((row) => !sameId(row.id, about) || String(valueOf(row)) === String(value)),
    )

  return { note, forget, of, knownTo, knownToRows }
}

/** `id`: of the favourite; empty where it was ended. */
export const favourites = createOwnChange<{ id: Id; businessType?: Id | undefined }>('favourite')
