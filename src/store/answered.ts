import { HttpFailure } from '@/commons/network/http'

/** A text in place of a record is no answer of the back end's. */
export async function answered<T>(reply: Promise<T>): Promise<T> {
  const body = await reply
  if (typeof body === 'string') throw new HttpFailure(0)
  return body
}

/** The back end may have taken what was sent, although nobody heard of it. */
export const isUnanswered = ({ status }: HttpFailure): boolean => status === 0 || status >= 500
