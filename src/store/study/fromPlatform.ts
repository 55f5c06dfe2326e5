import { HttpFailure } from '@/commons/network/http'

/** A gateway that wants a sign-in may answer with a good status, and a record or a text of its own. */
export function fromPlatform<T>(answer: T, isExpected: (record: object) => boolean): T {
  const record = Object(answer) as object
  if (Object.keys(record).length && !isExpected(record)) throw new HttpFailure(0)
  return answer
}
