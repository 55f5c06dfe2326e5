import { HttpFailure, SessionOver, UnknownOutcome } from '@/commons/network/http'
import { isNotNow, isUnanswered } from './answered'
import { looking } from './looking'

/**
 * Sends a change that does no harm when it goes twice: a decision, an edit, a deletion. Resolves once it holds:
 * `isThere` looks for it where its answer got lost, or where it is refused because an earlier try has arrived.
 */
export async function settled(
  post: () => Promise<unknown>,
  isThere: () => Promise<boolean>,
): Promise<void> {
  // Without a network nothing leaves the phone.
  if (!navigator.onLine) throw new HttpFailure(0)
  const { look, lookTwice } = looking(async () => (await isThere()) || undefined)
  try {
    await post()
  } catch (failure) {
    if (!(failure instanceof HttpFailure) || failure instanceof SessionOver) throw failure
    if (isNotNow(failure)) throw failure
    const isUnclear = isUnanswered(failure)
    const there = await (isUnclear ? lookTwice() : look().catch(() => false))
    if (!there) throw isUnclear ? new UnknownOutcome() : failure
  }
}
