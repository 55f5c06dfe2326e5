/*
 * Tells where now lies between two times; without a start it has begun, without an end it never
 * ends.
 */
import { type Time, instantOf } from '@/commons/format/time'

/** 1 not started, 2 in progress, 3 over. */
export function phaseOf({ startTime, endTime }: { startTime?: Time; endTime?: Time }): 1 | 2 | 3 {
  const now = Date.now()
  if (now < (instantOf(startTime) ?? 0)) return 1
  return now > (instantOf(endTime) ?? Infinity) ? 3 : 2
}
