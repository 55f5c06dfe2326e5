import { pause } from '@/commons/keeping/pauses'
import { type HttpFailure, asksToWait, SessionOver } from '@/commons/network/http'
import { failureOf } from '@/commons/keeping/faults'
import { toast } from '@/commons/screen/feedback'
import { signedInMember } from '@/commons/session/signedInMember'
import { loadTexts, texts } from '@/i18n'

/** In ms. */
interface Patience {
  /** So long a busy back end is asked again. */
  lasts?: number
  /** No pause is longer, whatever the back end names. */
  longest?: number
}
const SPREAD = 1000

/** A whole company begins at once. Whoever had to wait half a minute after each refusal would tap sooner. */
export const CROWDED: Patience = { lasts: 120_000, longest: 10_000 }

/**
 * For what a whole company asks at one moment, and for nothing else: who waits on a dead line would wait as long. A
 * server that lets all wait works on each request, whether somebody still waits for it or not, so that whoever gives
 * up early and asks again only lengthens the queue.
 */
export const CROWD_LIMIT = { timeout: 60_000 }

/**
 * Tells after each failed try whether to try again, and waits as long as a busy back end wants it. `isWanted`
 * is whether the member still waits: their screen is open and the content the same. Rejects once somebody else
 * is signed in: the next try would be theirs.
 */
export function createPatience(
  isWanted = () => true,
  { lasts = 30_000, longest = Infinity }: Patience = {},
) {
  const until = Date.now() + lasts
  const owner = signedInMember()?.id
  let tries = 0
  return async (failure: HttpFailure): Promise<boolean> => {
    tries += 1
    const { retryAfter } = failure
    const wait = Math.min((retryAfter ?? tries) * 1000, longest)
    const left = until - Date.now() - wait
    if (!asksToWait(failure) || left <= SPREAD || !isWanted()) return false
    // All who were refused at once have been told the same.
    const rest = wait + Math.random() * Math.min(retryAfter ? Math.max(wait, SPREAD) : SPREAD, left)
    void loadTexts()
      .then(() => toast(texts.sharedStrings.busyWaits))
      .catch(() => {})
    await pause(rest)
    if (String(signedInMember()?.id) !== String(owner)) throw new SessionOver()
    return isWanted()
  }
}

/** Repeats a question as long as a busy back end asks to wait and the member does. */
export async function patiently<T>(
  ask: () => Promise<T>,
  isWanted?: () => boolean,
  patience?: Patience,
): Promise<T> {
  const isWorthWaiting = createPatience(isWanted, patience)
  for (;;) {
    try {
      return await ask()
    } catch (error) {
      if (!(await isWorthWaiting(failureOf(error)))) throw error
    }
  }
}
