/*
 * Picks the words for a failed request: the failure's own toast, the server's message, or the
 * caller's text.
 */
import { type HttpFailure, SessionOver, UnknownOutcome } from '@/commons/network/http'
import { HeldBack, toast, toastFailure } from '@/commons/screen/feedback'

/** In the server's own words, or in those of the caller. */
export async function tellFailure(failure: unknown, otherwise: string): Promise<void> {
  const isToldByItself = failure instanceof HeldBack || failure instanceof UnknownOutcome
  if (isToldByItself || failure instanceof SessionOver) return toastFailure(failure)
  const { body, isOfWords } = failure as Partial<HttpFailure>
  // Such a failure with a message in its body is still told by that message, below.
  if (isOfWords && !body?.message) return toastFailure(failure)
  await toast(body?.message || otherwise)
}
