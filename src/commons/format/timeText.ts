import { type Time, dateMinute } from './time'

/** A moment to read. Some records bring theirs as words, which stay as they are. */
export const timeText = (time: Time): string =>
  Number.isNaN(Number(time)) ? String(time ?? '') : dateMinute(time)
