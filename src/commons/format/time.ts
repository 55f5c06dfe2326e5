/*
 * Turns times into the texts that screens show, and counts the days, hours and minutes between
 * moments. Times that are passed in go through toDate, which yields a Date or undefined, and
 * format wraps a writer of Dates so that it needs no check of its own. Weekdays and units are read
 * from the loaded texts at each call, so those must be there before such a format is used. Day
 * counts compare calendar dates through dayNumber, while the diff functions work with elapsed
 * milliseconds.
 */
import { texts } from '@/i18n'

/** Milliseconds since the epoch, also as a text, or a local date text such as 2021-03-05 or 2021/3/5 08:07. */
export type Time = number | string | null | undefined

const DAY = 86_400_000
const HOUR = 3_600_000
const MINUTE = 60_000

const pad = (value: number) => String(value).padStart(2, '0')

function toDate(time: Time): Date | undefined {
  // Some back ends write "none" as a text, too.
  if (!time || time === '0') return undefined
  // Twelve digits or more are milliseconds; a shorter run such as "20210305" is left to the date
  // parser. With slashes a bare date means local midnight, while "2021-03-05" would be read as UTC
  // and could show the day before.
  const isDateText = typeof time === 'string' && !/^\d{12,}$/.test(time)
  const date = new Date(isDateText ? time.replaceAll('-', '/') : Number(time))
  return Number.isNaN(date.getTime()) ? undefined : date
}

export const instantOf = (time: Time): number | undefined => toDate(time)?.getTime()

/** An empty or unreadable time is written as the empty text. */
const format = (write: (date: Date) => string) => (time: Time) => {
  const date = toDate(time)
  return date ? write(date) : ''
}

const monthDay = (at: Date) => `${pad(at.getMonth() + 1)}-${pad(at.getDate())}`
const fullDate = (at: Date) => `${at.getFullYear()}-${monthDay(at)}`
const minutes = (at: Date) => `${pad(at.getHours())}:${pad(at.getMinutes())}`
const seconds = (at: Date) => `${minutes(at)}:${pad(at.getSeconds())}`

export const date = format(fullDate)
export const dateTime = format((at) => `${fullDate(at)} ${seconds(at)}`)
export const hourMinute = format(minutes)
export const dateMinute2 = format((at) => `${monthDay(at)} ${minutes(at)}`)

export function dateMinute(time: Time, dotted = false): string {
  const separator = dotted ? '.' : '-'
  return format((at) => `${fullDate(at).replaceAll('-', separator)} ${minutes(at)}`)(time)
}

/**
 * getDay() counts from Sunday as 0, so classWeek has to begin with Sunday.
 */
export const dateDayMinute = format(
  (at) => `${fullDate(at)} ${texts.trainStrings.classWeek[at.getDay()]} ${minutes(at)}`,
)

export const toTimeString = (time: Time, mode?: 'minute'): string =>
  format(mode === 'minute' ? minutes : seconds)(time)

export const yearMonthDay = format((at) => {
  const { years, month, daily } = texts.commonsStrings
  return `${at.getFullYear()}${years}${at.getMonth() + 1}${month}${at.getDate()}${daily}`
})

/** Today's and yesterday's times by word, this year's without the year; later months not at all. */
export const dataTransformToChinese = format((at) => {
  const now = new Date()
  // Decided before the words: on 1 January the day before gets its full date and is not called
  // yesterday.
  if (at.getFullYear() !== now.getFullYear()) return `${fullDate(at)} ${seconds(at)}`

  const [yesterday, today] = texts.commonsStrings.timeItems
  const days = daysFromToday(at)
  if (days === 0) return today + seconds(at)
  if (days === -1) return yesterday + seconds(at)
  // Only the month is compared, so a later day of the running month is still written.
  return at.getMonth() > now.getMonth() ? '' : `${monthDay(at)} ${seconds(at)}`
})

/** Calendar days, whatever the length of the days between: clocks may have been changed. */
function daysFromToday(at: Date): number {
  const today = new Date()
  return (dayNumber(at) - dayNumber(today)) / DAY
}

/**
 * Local date fields are set into UTC, where each day has exactly 86,400,000 ms, so two of these
 * differ by whole days even across a day of 23 hours.
 */
const dayNumber = (at: Date) => Date.UTC(at.getFullYear(), at.getMonth(), at.getDate())

const nearDays: Record<number, string> = {
  [-2]: '前天',
  [-1]: '昨天',
  0: '今天',
  1: '明天',
  2: '后天',
}

/**
 * Counts from today, negative for the past. With numeric the bare number comes back, but a missing
 * time is still the empty text.
 */
export function getDayName(time: Time, numeric: true): number | ''
export function getDayName(time: Time, numeric?: false): string
export function getDayName(time: Time, numeric = false): number | string {
  const at = toDate(time)
  if (!at) return ''
  const days = daysFromToday(at)
  if (numeric) return days
  return nearDays[days] ?? (days < 0 ? `${-days}天前` : `${days}天后`)
}

/** Days, hours, minutes and seconds since then. */
export function diffAgoByDate(time: Time): [number, number, number, number] {
  const at = toDate(time)
  if (!at) return [0, 0, 0, 0]
  const passed = Date.now() - wholeSecond(at.getTime())
  // Each remainder can be taken from the whole, as a day is made of whole hours and an hour of
  // whole minutes. Of 90,063,000 ms one day leaves 3,663,000, one hour 63,000 and one minute 3
  // seconds.
  return [
    Math.floor(passed / DAY),
    Math.floor((passed % DAY) / HOUR),
    Math.floor((passed % HOUR) / MINUTE),
    Math.round((passed % MINUTE) / 1000),
  ]
}

/** Days, hours and begun minutes until then. */
export function diffBeforeByDate(time: Time): [number, number, number] {
  const at = toDate(time)
  if (!at) return [0, 0, 0]
  const left = at.getTime() - Date.now()
  return [
    Math.floor(left / DAY),
    Math.floor((left % DAY) / HOUR),
    Math.ceil((left % HOUR) / MINUTE),
  ]
}

const wholeSecond = (ms: number) => Math.floor(ms / 1000) * 1000

export const diffTime = (later: number): number => wholeSecond(Date.now()) + later * MINUTE

/**
 * True only where the end falls on a later calendar day; a missing or zero side gives false.
 */
export function isGapDay(start?: number | null, end?: number | null): boolean {
  const from = toDate(start)
  const to = toDate(end)
  return !!from && !!to && dayNumber(from) < dayNumber(to)
}

/**
 * Months count from 1 here but from 0 in Date, so month means the next one there, and its day 0 is
 * the last day of the wanted one: 2024 and 2 give 29.
 */
export const getSomeMonthDayCount = (year: number, month: number): number =>
  new Date(year, month, 0).getDate()

export function getCountDays(): number {
  const now = new Date()
  return getSomeMonthDayCount(now.getFullYear(), now.getMonth() + 1)
}

export function getbeforeDay(days: number | string): string {
  const at = new Date()
  // setDate carries over into earlier months: on 5 March, 5 days back sets day 0, the last of
  // February.
  at.setDate(at.getDate() - Math.trunc(Number(days)))
  return `${at.getFullYear()}-${at.getMonth() + 1}-${at.getDate()}`
}

/** The same day number a month later, even where that month is shorter. */
export const dateNextMonth = (year: number, month: number, day: number) =>
  month >= 12 ? { year: year + 1, month: 1, day } : { year, month: month + 1, day }
