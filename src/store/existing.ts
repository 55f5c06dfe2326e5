import { HttpFailure, isRefusal } from '@/commons/network/http'

/** Some back ends answer nothing for what is gone, instead of refusing. */
export function existing<T extends object>(record: T): T {
  if (!Object.keys(record).length) throw new HttpFailure(404)
  return record
}

/** Others refuse to say that there is none. What only got lost is still to be asked for. */
export const ifAny = <T>(answer: Promise<T>): Promise<T | undefined> =>
  answer.catch((failure: unknown) => {
    if (isRefusal(failure)) return undefined
    throw failure
  })

/** A gateway that wants a sign-in may answer with a good status, and a record or a text of its own. */
export function fromPlatform<T>(answer: T, isExpected: (record: object) => boolean): T {
  const record = Object(answer) as object
  if (Object.keys(record).length && !isExpected(record)) throw new HttpFailure(0)
  return answer
}
