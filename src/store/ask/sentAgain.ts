import { type HttpFailure, isOthersWord, isRefusal, isUnclear } from '@/commons/network/http'
import { settled } from '../settled'

/**
 * Sends a change that can go twice, and once more where its answer got lost: if the first has arrived, the
 * back end refuses that one, by `codes` where another refusal would mean something else.
 */
export async function sentAgain<T>(request: () => Promise<T>, codes?: number[]): Promise<T> {
  let reply: T | undefined
  const send = async () => void (reply = await request())

  function isDone(refusal: unknown): true {
    const { body } = refusal as HttpFailure
    const isKnown = codes?.includes(Number(body?.errorCode)) ?? true
    if (isRefusal(refusal) && !isOthersWord(refusal) && isKnown) return true
    throw refusal
  }
  await settled(send, async (failure) => isUnclear(failure) && send().then(() => true, isDone))
  return reply as T
}
