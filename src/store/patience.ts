import { type HttpFailure, asksToWait, SessionOver } from '@/commons/network/http'
import { toast } from '@/commons/screen/feedback'
import { signedInMember } from '@/commons/session/signedInMember'
import { texts } from '@/i18n'

/** So long a busy back end is asked again, in ms. */
const PATIENCE = 30_000

/**
 * Tells after each failed try whether to try again, and waits as long as a busy back end wants it. `isWanted`
 * is whether the member still waits: their screen is open and the content the same. Rejects once somebody else
 * is signed in: the next try would be theirs.
 */
export function createPatience(isWanted = () => true) {
  const until = Date.now() + PATIENCE
  const owner = signedInMember()?.id
  let tries = 0
  return async (failure: HttpFailure): Promise<boolean> => {
    tries += 1
    const pause = (failure.retryAfter ?? tries) * 1000 + Math.random() * 1000
    if (!asksToWait(failure) || Date.now() + pause >= until || !isWanted()) return false
    void toast(texts.sharedStrings.busyWaits)
    await new Promise((resolve) => setTimeout(resolve, pause))
    if (signedInMember()?.id !== owner) throw new SessionOver()
    return isWanted()
  }
}
