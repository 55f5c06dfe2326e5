import { HttpFailure } from '@/commons/network/http'
import type { Id } from './records'

/** Some back ends answer nothing for what is gone, instead of refusing. */
export function existing<T extends { id?: Id }>(record: T): T {
  if (!record.id) throw new HttpFailure(404)
  return record
}
