import { type Time, instantOf } from '@/commons/format/time'
import { texts } from '@/i18n'

const MINUTE = 60_000

/** Until the end, in days, hours and begun minutes; nothing once it is over. */
export function timeLeft(end: Time, now: number): string {
  const left = Math.ceil(((instantOf(end) ?? 0) - now) / MINUTE)
  if (!(left > 0)) return ''
  const { day, hour, minute, end: ends } = texts.trainStrings.classTodo
  const parts = [
    [Math.floor(left / 1440), day],
    [Math.floor((left % 1440) / 60), hour],
    [left % 60, minute],
  ] as const
  // Nobody plans by the minute what ends next week.
  const shown = parts[0][0] ? parts.slice(0, 2) : parts
  return shown.map(([amount, word]) => (amount ? `${amount}${word}` : '')).join('') + ends
}
