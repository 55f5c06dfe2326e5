import { failureOf } from '@/commons/keeping/faults'
import {
  HttpFailure,
  isNotNow,
  isOthersWord,
  isUnanswered,
  UnknownOutcome,
} from '@/commons/network/http'
import { isOffline } from '@/commons/network/isOffline'
import { newNumber } from './newNumber'

type Numbered<C> = C & { requestId: string }

/**
 * `sentOnce` for visitors, and for what no phone may keep, such as a new password. As long as nobody knows what
 * became of a content, the same once more carries the same number: the back end answers as it did before.
 */
export function createUnkeptOnce() {
  let doubt: { content: string; requestId: string } | undefined

  return async function once<C extends object, R>(
    content: C,
    post: (numbered: Numbered<C>) => Promise<R>,
  ): Promise<R> {
    if (await isOffline()) throw new HttpFailure(0)
    const wanted = JSON.stringify(content)
    if (doubt?.content !== wanted) doubt = { content: wanted, requestId: newNumber() }
    try {
      const reply = await post({ ...content, requestId: doubt.requestId })
      doubt = undefined
      return reply
    } catch (error) {
      const failure = failureOf(error)
      if (isUnanswered(failure)) throw new UnknownOutcome()
      if (!isNotNow(failure) && !isOthersWord(failure)) doubt = undefined
      throw failure
    }
  }
}
