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
