import { HttpFailure, isNotNow, isUnanswered } from '@/commons/network/http'
import { settled } from '../settled'

/**
 * Sends a change that can go twice, and once more where its answer got lost: if the first has arrived, the
 * back end refuses that one, by `codes` where another refusal would mean something else.
 */
export async function sentAgain<T>(request: () => Promise<T>, codes?: number[]): Promise<T> {
  let reply: T | undefined
  const send = async () => void (reply = await request())

  function isDone(refusal: unknown): true {
    const isRefused =
      refusal instanceof HttpFailure &&
      !(refusal.status === 401 || isUnanswered(refusal) || isNotNow(refusal))
    if (isRefused && (codes?.includes(Number(refusal.body.errorCode)) ?? true)) return true
    throw refusal
  }
  await settled(send, async (failure) => isUnanswered(failure) && send().then(() => true, isDone))
  return reply as T
}
