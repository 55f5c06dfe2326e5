import { mayBeBehind } from '@/commons/network/copies'
import { signedInMember } from '@/commons/session/signedInMember'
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
  }
}
