import { type Time, instantOf } from '@/commons/format/time'

/** The back end's clock in milliseconds; it comes by itself or as `time`. */
export const serverTime = (reply: Time | { time?: Time }): number | undefined =>
  instantOf(reply && typeof reply === 'object' ? reply.time : reply)
