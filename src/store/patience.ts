import type { HttpFailure } from '@/commons/network/http'
import { toast } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import { isNotNow } from './answered'

/** So long a busy back end is asked again, in ms. */
const PATIENCE = 30_000

/**
 * Tells after each failed try whether to try again, and waits as long as a busy back end wants it. `isWanted`
 * is whether the member still waits: their screen is open and the content the same.
 */
export function createPatience(isWanted = () => true) {
  const until = Date.now() + PATIENCE
  let tries = 0
  return async (failure: HttpFailure): Promise<boolean> => {
    tries += 1
    const pause = (failure.retryAfter ?? tries) * 1000 + Math.random() * 1000
    if (!isNotNow(failure) || Date.now() + pause >= until || !isWanted()) return false
    void toast(texts.sharedStrings.busyWaits)
    await new Promise((resolve) => setTimeout(resolve, pause))
    return isWanted()
  }
}
