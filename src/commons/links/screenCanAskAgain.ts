import { HttpFailure, isMute } from '../network/http'

export interface Way {
  /** It may be gone once it was followed: a scanned code, the link of a push, or the one that started the app. */
  isByLink?: boolean
}

/**
 * Such a link can't be tapped once more. Where the answer only got lost, its screen opens all the same: that can
 * ask again.
 */
export const screenCanAskAgain = (failure: unknown, { isByLink }: Way): boolean =>
  isByLink === true && failure instanceof HttpFailure && isMute(failure)
