import {
  HttpFailure,
  isNotNow,
  isUnanswered,
  NotArrived,
  SessionOver,
  UnknownOutcome,
} from '@/commons/network/http'
import { isOffline } from '@/commons/network/isOffline'
import { looking } from './looking'

/**
 * Sends a change that does no harm when it goes twice: a decision, an edit, a deletion. Resolves once it holds:
 * `isThere` looks for it where its answer got lost, or where it is refused because an earlier try has arrived.
 * After a refusal only what can't be somebody else's doing may count. It rejects where it can't tell.
 */
export async function settled(
  post: () => Promise<unknown>,
  isThere: (failure: HttpFailure) => Promise<boolean>,
): Promise<void> {
  if (await isOffline()) throw new HttpFailure(0)
  const { look, lookTwice } = looking(
    async (failure: HttpFailure) => (await isThere(failure)) || undefined,
  )
  try {
    await post()
  } catch (failure) {
    if (!(failure instanceof HttpFailure) || failure instanceof SessionOver) throw failure
    // It may have been looked for already.
    if (isNotNow(failure) || failure instanceof UnknownOutcome) throw failure
    const isUnheard = isUnanswered(failure)
    const there = await (isUnheard ? lookTwice(failure) : look(failure).catch(() => false))
    if (!there) throw isUnheard ? new NotArrived() : failure
  }
}
