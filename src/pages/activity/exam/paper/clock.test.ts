/*
 * Runs the countdown under fake timers, where moving the system time shifts the wall clock alone
 * while advancing timers moves both clocks. That gap imitates a phone that slept or a clock that
 * was set. The helper gives the clock a server time ten minutes ahead of the device and gathers in
 * one list what it says, so the tests can compare order and repeats.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { durationText, startClock } from './clock'

const MINUTE = 60_000

beforeEach(() => {
  vi.useFakeTimers()
})

function start(minutes: number) {
  const said: (number | string)[] = []
  const server = Date.now() + 10 * MINUTE
  let end = server + minutes * MINUTE
  const clock = startClock(server, () => end, {
    onMinutesLeft: (left) => said.push(left),
    onOver: () => said.push('over'),
    onTimeLeft: () => said.push('not over'),
  })
  const extend = (by: number) => {
    end += by * MINUTE
    clock.align(clock.now())
  }
  return { clock, said, server, extend }
}

test('warns at five minutes and at one, and ends once', () => {
  const { clock, said } = start(5.5)
  expect(clock.duration.value).toBe('00 : 05 : 30')
  // The first tick comes after 1 ms, then each second: at 30,001 ms 299,999 ms are left, just
  // under five minutes, which rounds up to 5.
  vi.advanceTimersByTime(30_001)
  expect(said).toEqual([5])
  vi.advanceTimersByTime(6 * MINUTE)
  expect([clock.duration.value, said]).toEqual([0, [5, 1, 'over']])
})

test('a phone that slept says how much is left now', () => {
  const { said } = start(10)
  document.dispatchEvent(new Event('visibilitychange'))
  vi.setSystemTime(Date.now() + 6.5 * MINUTE)
  vi.advanceTimersByTime(1000)
  expect(said).toEqual([4])
})

test("a clock that is set before one's eyes ends nothing", () => {
  const { clock, said } = start(10)
  vi.setSystemTime(Date.now() + 120 * MINUTE)
  vi.advanceTimersByTime(1000)
  expect([clock.duration.value, said]).toEqual(['00 : 09 : 59', []])
})

test('an end that came by a wrong clock is taken back with it', () => {
  const { clock, said } = start(10)
  document.dispatchEvent(new Event('visibilitychange'))
  vi.setSystemTime(Date.now() + 120 * MINUTE)
  vi.advanceTimersByTime(1000)
  vi.setSystemTime(Date.now() - 120 * MINUTE)
  // The jump back is negative, so it isn't ignored; the elapsed time is about two seconds again
  // and the end is withdrawn.
  vi.advanceTimersByTime(1000)
  expect(said).toEqual(['over', 'not over'])
  clock.stop()
})

test('an extension gives exactly its minutes, also when the clock is set back', () => {
  const { clock, said, server, extend } = start(6)
  vi.advanceTimersByTime(2 * MINUTE)
  // The wall clock now reads 58 minutes before the start; the running time still says two, and the
  // larger one counts.
  vi.setSystemTime(Date.now() - 60 * MINUTE)
  extend(10)
  expect([clock.duration.value, clock.now() - server]).toEqual(['00 : 14 : 00', 2 * MINUTE])
  clock.stop()
  vi.advanceTimersByTime(30 * MINUTE)
  expect(said).toEqual([5])
})

test.each([
  [4 * MINUTE + 59_500, '00 : 04 : 59'],
  [26 * 60 * MINUTE + 5000, '01 : 02 : 00 : 05'],
])('%i ms read %s', (left, text) => expect(durationText(left)).toBe(text))
