import { HttpFailure, isMute } from '../network/http'

/**
 * A link that led home can't be tapped there once more. Where the answer only got lost, its screen opens all the
 * same: that can ask again.
 */
export const isLeftToScreen = (failure: unknown, from: string | undefined): boolean =>
  from === 'qrcode' && failure instanceof HttpFailure && isMute(failure)
