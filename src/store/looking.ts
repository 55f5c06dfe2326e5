import { pause } from '@/commons/keeping/pauses'
import { SessionOver, UnknownOutcome } from '@/commons/network/http'
import { signedInMember } from '@/commons/session/signedInMember'

/** So long may a request still run on the server after the line broke. */
const SECOND_LOOK = 1500

/**
 * Looks whether a change of the signed-in member's has arrived. Resolves with nothing where it isn't there,
 * and rejects where nobody can tell.
 */
export function looking<A extends unknown[], T>(find: (...about: A) => Promise<T | undefined>) {
  const owner = signedInMember()?.id

  async function look(...about: A): Promise<T | undefined> {
    if (String(signedInMember()?.id) !== String(owner)) throw new SessionOver()
    try {
      return await find(...about)
    } catch (failure) {
      throw failure instanceof SessionOver ? new SessionOver() : new UnknownOutcome()
    }
  }
  async function lookTwice(...about: A): Promise<T | undefined> {
    const there = await look(...about)
    if (there) return there
    await pause(SECOND_LOOK)
    return look(...about)
  }
  return { look, lookTwice }
}
