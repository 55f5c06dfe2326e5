import { type HttpFailure, isRefusal, isUnanswered } from '@/commons/network/http'
import { settled } from '../settled'

/**
 * Sends a change that can go twice, and once more where its answer got lost: if the first has arrived, the
 * back end refuses that one, by `codes` where another refusal would mean something else.
 */
export async function sentAgain<T>(request: () => Promise<T>, codes?: number[]): Promise<T> {
  let reply: T | undefined
  const send = async () => void (reply = await request())

  function isDone(refusal: unknown): true {
    const { errorCode } = (refusal as HttpFailure).body ?? {}
    if (isRefusal(refusal) && (codes?.includes(Number(errorCode)) ?? true)) return true
    throw refusal
  }
  await settled(send, async (failure) => isUnanswered(failure) && send().then(() => true, isDone))
  return reply as T
}
