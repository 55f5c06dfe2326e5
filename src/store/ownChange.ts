import { mayBeBehind } from '@/commons/network/copies'
import { signedInMember } from '@/commons/session/signedInMember'
import { caughtUp } from './caughtUp'
import { type Id, sameId } from './records'

/**
 * Keeps what the member has changed last of a kind, such as a rating: copies of the database may not know it yet,
 * and it would be offered again, or taken back.
 */
export function createOwnChange<T>() {
  let last: { by: Id | undefined; about: Id; value: T; at: number } | undefined
  return {
    note: (about: Id, value: T): void =>
      void (last = { by: signedInMember()?.id, about, value, at: Date.now() }),
    /** Nobody knows what has become of it since. */
    forget: (): void => void (last = undefined),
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
export const favourites = createOwnChange<{ id: Id; businessType?: Id | undefined }>()
