import { isRefusal } from '../network/http'
import { pause, pauseAfter } from './pauses'

/** Asks after growing pauses until there is an answer or a refusal, as long as somebody waits for it. */
export async function untilAnswered(
  ask: () => Promise<unknown>,
  isAwaited: () => boolean,
): Promise<void> {
  for (let failures = 0; isAwaited(); failures++) {
    try {
      return void (await ask())
    } catch (failure) {
      if (isRefusal(failure)) return
      await pause(pauseAfter(failures, { first: 2000, longest: 60_000 }))
    }
  }
}
