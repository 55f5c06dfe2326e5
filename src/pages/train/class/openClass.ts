import { parsedJson } from '@/platform/json'
import type { Id } from '@/store/records'
import type { ClassRecord } from '@/store/train/types'

const KEY = 'CLASSINFO_DATA'

/** The class that the member has open, as far as its record has come. */
export const keptClass = (): Pick<ClassRecord, 'id' | 'className'> | undefined =>
  parsedJson<ClassRecord>(sessionStorage.getItem(KEY) ?? '') ?? undefined

/** The gates in front of activities read here which class the member has open. */
export function keepOpenClass(
  id: Id,
  { className, status, startTime, endTime }: ClassRecord,
): void {
  const open = { id, className, status: status || 0, startTime, endTime }
  sessionStorage.setItem(KEY, JSON.stringify(open))
}
