import { HttpFailure } from '@/commons/network/http'

/** A text in place of a record is no answer of the back end's. */
export async function answered<T>(reply: Promise<T>): Promise<T> {
  const body = await reply
  if (typeof body === 'string') throw new HttpFailure(0)
  return body
}

/** "Not now" is no refusal: the same goes through a little later. */
export const isNotNow = ({ status }: HttpFailure): boolean => [425, 429, 503].includes(status)

/** The back end may have taken what was sent, although nobody heard of it. */
export const isUnanswered = (failure: HttpFailure): boolean =>
  !isNotNow(failure) && (failure.status === 0 || failure.status === 408 || failure.status >= 500)
