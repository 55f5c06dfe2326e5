import { HttpFailure } from '@/commons/network/http'

/** Some back ends answer nothing for what is gone, instead of refusing. */
export function existing<T extends object>(record: T): T {
  if (!Object.keys(record).length) throw new HttpFailure(404)
  return record
}
