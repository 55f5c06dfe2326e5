import { HttpFailure, isMute } from '../network/http'

export interface Way {
  /** A scanned code, or the link of a sign-in: the home page opens first. */
  from?: string
  /** A link, which may be gone once it was followed: that of a push, or the one that started the app. */
  isByLink?: boolean
}

/**
 * Such a link can't be tapped once more. Where the answer only got lost, its screen opens all the same: that can
 * ask again.
 */
export const isLeftToScreen = (failure: unknown, { from, isByLink }: Way): boolean =>
  (from === 'qrcode' || isByLink === true) && failure instanceof HttpFailure && isMute(failure)
