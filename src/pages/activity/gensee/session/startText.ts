import { dateMinute } from '@/commons/format/time'
import type { LiveSession } from '@/store/activity/genseeTypes'

/** A session's own record may bring its start as it is to be read. */
export const startText = ({ startTime }: LiveSession): string =>
  Number.isNaN(Number(startTime)) ? String(startTime ?? '') : dateMinute(startTime)
