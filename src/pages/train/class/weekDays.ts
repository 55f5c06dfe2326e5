import { texts } from '@/i18n'

export const getWeek = (time: number): string =>
  texts.trainStrings.classWeek[new Date(time).getDay()]!

/** Of a date such as 2024-02-29, or of today: its Chinese character, or with the flag its number from Sunday on. */
export function getWeekByDate(date?: string, isNumber = false): string {
  const day = (date ? new Date(date.replaceAll('-', '/')) : new Date()).getDay()
  return isNumber ? String(day) : '日一二三四五六'[day]!
}
