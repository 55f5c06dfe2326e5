import { BEHIND, mayBeBehind } from '@/commons/network/copies'
import { signedInMember } from '@/commons/session/signedInMember'
import { kept } from '@/platform/storage'
import { caughtUp } from './caughtUp'
import { type Id, sameId } from './records'

interface Change<T> {
  by: Id | undefined
  about: Id
  value: T
  at: number
}

/**
 * Keeps what the member has changed last of a kind, such as a rating: copies of the database may not know it yet,
 * and it would be offered again, or taken back. With a name, a reload forgets nothing of it.
 */
export function createOwnChange<T>(name?: string) {
  const key = `own-change-${name}`
  let last = name ? kept<Change<T>>(key, sessionStorage) : undefined
  if (last) keep(last)

  function keep(change: Change<T>): void {
    last = change
    // It may be personal: nothing of it stays behind.
    setTimeout(() => last === change && forget(), BEHIND)
    try {
      if (name) sessionStorage.setItem(key, JSON.stringify(change))
    } catch {
      // Full storage must not make a failure of what was taken.
    }
  }
  function forget(): void {
    last = undefined
    if (name) sessionStorage.removeItem(key)
  }

  return {
    note: (about: Id, value: T): void =>
      keep({ by: signedInMember()?.id, about, value, at: Date.now() }),
    /** Nobody knows what has become of it since. */
    forget,
    /** Nothing once every copy knows it. */
    of(about: Id): T | undefined {
      if (!last || !mayBeBehind(last.at) || !sameId(last.about, about)) return undefined
      return sameId(last.by, signedInMember()?.id) ? last.value : undefined
    },
    /** Asks again as long as the answer doesn't know of it. */
    knownTo: <A>(
      ask: () => Promise<A>,
      isKnown: (answer: A, about: Id, value: T) => boolean,
    ): Promise<A> =>
      caughtUp(last?.at, ask, (answer) => !last || isKnown(answer, last.about, last.value)),
  }
}

/** `id`: of the favourite; empty where it was ended. */
export const favourites = createOwnChange<{ id: Id; businessType?: Id | undefined }>('favourite')
