/*
 * Checks the time formats and day counts against a clock that stands still at 14:00 on 5 March
 * 2021, a Friday. Each test starts from that moment, and some move the clock to reach the turn of
 * a month or a year. Expected moments are built in local time, as the formats write local time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { loadTexts } from '@/i18n'
import * as time from './time'

/**
 * Slashes make the engine read the text as local time; "2021-03-05" by itself would mean midnight
 * UTC.
 */
const at = (text: string) => new Date(text.replaceAll('-', '/')).getTime()

beforeEach(() => {
  vi.useFakeTimers({ now: at('2021-03-05 14:00:00') })
})
afterEach(() => void vi.useRealTimers())

test('writes a time in each form', async () => {
  // The weekday and the signs for year, month and day come from these texts, so they have to be
  // there first.
  await loadTexts()
  const moment = '2021-03-05 08:07:06'
  expect(time.date(moment)).toBe('2021-03-05')
  expect(time.dateTime(at(moment))).toBe(moment)
  expect(time.dateTime('2021/3/5 8:07')).toBe('2021-03-05 08:07:00')
  expect(time.hourMinute(moment)).toBe('08:07')
  expect(time.hourMinute(String(at(moment)))).toBe('08:07')
  expect(time.dateMinute(moment)).toBe('2021-03-05 08:07')
  expect(time.dateMinute(moment, true)).toBe('2021.03.05 08:07')
  expect(time.dateMinute2(moment)).toBe('03-05 08:07')
  expect(time.dateDayMinute(at(moment))).toBe('2021-03-05 周五 08:07')
  expect(time.toTimeString(at(moment))).toBe('08:07:06')
  expect(time.toTimeString(at(moment), 'minute')).toBe('08:07')
  expect(time.yearMonthDay(moment)).toBe('2021年3月5日')
})

test.each([undefined, null, '', 0, '0', 'soon'])('%j is written as nothing', (empty) => {
  const { date, dateMinute, dateDayMinute, dataTransformToChinese, getDayName } = time
  const formats = [date, dateMinute, dateDayMinute, dataTransformToChinese, getDayName]
  expect(formats.map((write) => write(empty))).toEqual(['', '', '', '', ''])
})

// Yesterday is found across the end of a month, and a leap year puts 29 February between the 28th
// and 1 March. Another year is written in full, even when it was yesterday.
test.each([
  ['2021-03-05 12:00:00', '2021-03-05 09:08:07', '今日 09:08:07'],
  ['2021-03-05 12:00:00', '2021-03-04 09:08:07', '昨日 09:08:07'],
  ['2021-03-05 12:00:00', '2021-03-01 09:08:07', '03-01 09:08:07'],
  ['2021-03-05 12:00:00', '2021-04-01 09:08:07', ''],
  ['2021-03-01 12:00:00', '2021-02-28 09:08:07', '昨日 09:08:07'],
  ['2020-03-01 12:00:00', '2020-02-28 09:08:07', '02-28 09:08:07'],
  ['2021-01-01 12:00:00', '2020-12-31 09:08:07', '2020-12-31 09:08:07'],
])('on %s, %s reads %j', (now, moment, text) => {
  vi.setSystemTime(at(now))
  expect(time.dataTransformToChinese(moment)).toBe(text)
})

test('names the days around today', () => {
  // At 14:00 the evening of the 4th is only some 14 hours past, but it counts as yesterday.
  const days = ['02', '03', '04', '05', '06', '07', '08'].map((day) => `2021-03-${day} 23:59`)
  expect(days.map((day) => time.getDayName(day))).toEqual(
    '3天前 前天 昨天 今天 明天 后天 3天后'.split(' '),
  )
  expect(time.getDayName('2021-03-01', true)).toBe(-4)
})

test('measures from then until now and from now until then', () => {
  expect(time.diffAgoByDate('2021-03-04 12:58:57')).toEqual([1, 1, 1, 3])
  // After a day and an hour 61 seconds are left, which is a second minute begun.
  expect(time.diffBeforeByDate('2021-03-06 15:01:01')).toEqual([1, 1, 2])
  expect(time.diffTime(2)).toBe(at('2021-03-05 14:02:00'))
})

test('compares calendar days', () => {
  // Two minutes apart, but on either side of midnight.
  const [evening, night] = [at('2021-03-05 23:59'), at('2021-03-06 00:01')]
  expect(time.isGapDay(evening, night)).toBe(true)
  expect(time.isGapDay(at('2021-03-05'), evening)).toBe(false)
  expect(time.isGapDay(night, evening)).toBe(false)
  expect(time.isGapDay(undefined, night)).toBe(false)
})

test('counts in months', () => {
  expect(time.getSomeMonthDayCount(2024, 2)).toBe(29)
  // Five days back from 5 March is the last of February; month and day are not padded.
  expect(time.getbeforeDay(5)).toBe('2021-2-28')
  expect(time.dateNextMonth(2021, 12, 31)).toEqual({ year: 2022, month: 1, day: 31 })
  expect(time.dateNextMonth(2021, 5, 31)).toEqual({ year: 2021, month: 6, day: 31 })
  vi.setSystemTime(at('2021-10-31'))
  expect(time.getCountDays()).toBe(31)
})
