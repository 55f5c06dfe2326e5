import { HttpFailure } from '@/commons/network/http'

/** A text in place of a record is no answer of the back end's. */
export async function answered<T>(reply: Promise<T>): Promise<T> {
  const body = await reply
  if (typeof body === 'string') throw new HttpFailure(0)
  return body
}
