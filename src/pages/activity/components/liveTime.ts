import { minuteTransformHourNotNumber } from '@/commons/format/duration'
import { locale, texts } from '@/i18n'

/** When a live session begins, and how many minutes it is to take. */
export function liveTime(start: string, duration?: number | null): string {
  const starts = texts.programmeStrings.starts.replace('{0}', start)
  const length = duration && minuteTransformHourNotNumber(duration * 60)
  return [starts, length].filter(Boolean).join(locale.value === 'zh' ? ' ' : ' · ')
}
