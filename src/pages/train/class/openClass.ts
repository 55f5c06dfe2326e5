import type { Id } from '@/store/records'
import type { ClassRecord } from '@/store/train/types'

/** The gates in front of activities read here which class the member has open. */
export function keepOpenClass(
  id: Id,
  { className, status, startTime, endTime }: ClassRecord,
): void {
  const open = { id, className, status: Number(status) || 0, startTime, endTime }
  sessionStorage.setItem('CLASSINFO_DATA', JSON.stringify(open))
}
