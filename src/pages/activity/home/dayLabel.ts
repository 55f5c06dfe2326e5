import { getDayName } from '@/commons/format/time'
import { locale } from '@/i18n'

const NEAR = 1

/** "Today", "Tomorrow" or the date, in the language in force. */
export function dayLabel(time: number): string {
  const days = Number(getDayName(time, true))
  const language = locale.value === 'zh' ? 'zh-CN' : 'en'
  if (Math.abs(days) <= NEAR) {
    return new Intl.RelativeTimeFormat(language, { numeric: 'auto' }).format(days, 'day')
  }
  return new Intl.DateTimeFormat(language, { month: 'short', day: 'numeric' }).format(time)
}
