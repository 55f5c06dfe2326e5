import { pause } from '@/commons/keeping/pauses'
import { mayBeBehind, noteBehind } from '@/commons/network/copies'
import { SessionOver, isRefusal } from '@/commons/network/http'
import { signedInMember } from '@/commons/session/signedInMember'

const PAUSE = 1000

/**
 * For a screen that opens right after the member has written something, at `writtenAt`: asks again as long as a
 * refusal, or an answer that doesn't know of it, may come from a copy of the database that is behind.
 */
export async function caughtUp<T>(
  writtenAt: number | undefined,
  ask: () => Promise<T>,
  isKnownTo: (answer: T) => boolean = () => true,
): Promise<T> {
  const owner = signedInMember()?.id
  let wasOld = false
  for (;;) {
    const maybeOld = mayBeBehind(writtenAt)
    try {
      const answer = await ask()
      if (!maybeOld || isKnownTo(answer)) {
        if (maybeOld && wasOld) noteBehind()
        return answer
      }
      wasOld = true
    } catch (failure) {
      if (!maybeOld || !isRefusal(failure)) throw failure
    }
    await pause(PAUSE)
    if (owner !== undefined && signedInMember()?.id !== owner) throw new SessionOver()
  }
}
