/*
 * Checks countdown texts, sums of study time and the ticker against a fixed clock. Fake timers let
 * seconds pass at once, and the texts are loaded before each test because the results contain
 * words of the language in force. Tests that switch to English rely on the cleanup to bring
 * Chinese back.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { loadTexts, setLocale } from '@/i18n'
import * as duration from './duration'

type OnTick = Parameters<typeof duration.NSTimer>[0]

beforeEach(async () => {
  vi.useFakeTimers({ now: new Date('2021/03/05 14:00:00') })
  await loadTexts()
})
afterEach(async () => {
  vi.useRealTimers()
  await setLocale('zh')
})

describe('countdowns', () => {
  test('show the days only when there are some', async () => {
    expect(duration.formatTime(3_661_000)).toBe('01:01:01')
    expect(duration.formatTime(86_400_000)).toBe('01天00:00:00')
    await setLocale('en')
    expect(duration.formatTime(90_061_000)).toBe('01Day01:01:01')
  })

  test('hand over their parts until the time has passed', () => {
    const callback = vi.fn<(...parts: duration.CountdownParts) => void>()
    expect(duration.countDownDateTime('2021-03-05 14:00:09', callback)).toBe('00:00:09')
    expect(callback).toHaveBeenCalledExactlyOnceWith('00', '00', '00', '09')
    // The end lies 1 ms in the past, so `formatTime` returns before it reaches the callback, whose
    // count stays at one.
    expect(duration.countDownNum(Date.now() - 1, callback)).toBe(0)
    expect(callback).toHaveBeenCalledOnce()
  })
})

describe('study time', () => {
  // Seconds are cut to whole minutes per duration, so 59 and 59 give 0 minutes, not 1. The
  // ten-thousands form needs a single duration of 36,000,000 s: two halves of it stay "10000h".
  // 45,678,000 s are 12,688 h 20 min, cut and not rounded to 1.26. The first bad duration decides
  // the error.
  test.each([
    [[3700], '1h1m', '1小时1分'],
    [[3600, 1800, 1800], '2h0m', '2小时0分'],
    [[59, 59], '0h0m', '0分'],
    [[120, ''], '0h2m', '2分'],
    [[36_000_000], '1万时0m', '1万时0分'],
    [[45_678_000], '1.26万时20m', '1.26万时20分'],
    [[18_000_000, 18_000_000], '10000h0m', '10000小时0分'],
    [[60, 'x', -1], '参数错误', '参数错误'],
    [[-1], '参数错误', '参数错误'],
    [[Infinity, -1], '数字溢出', '数字溢出'],
  ])('%j seconds are %s', (durations, short, inWords) => {
    expect(duration.minuteTransformHour(...durations)).toBe(short)
    expect(duration.minuteTransformHourNotNumber(...durations)).toBe(inWords)
  })

  test('never turns to ten thousands in English', async () => {
    await setLocale('en')
    expect(duration.minuteTransformHourNotNumber(3700)).toBe('1h 1min')
    expect(duration.minuteTransformHourNotNumber(36_000_000)).toBe('10000h 0min')
  })
})

describe('ticker', () => {
  test('counts on from its start values and after a stop', () => {
    const onTick = vi.fn<OnTick>()
    const ticker = duration.NSTimer(onTick, { hour: 99, minute: 59, second: 58 })
    ticker.start()
    // A second start replaces the interval of the first; otherwise one second would tick twice.
    ticker.start()
    vi.advanceTimersByTime(1000)
    expect(onTick).toHaveBeenCalledOnce()

    ticker.stop()
    vi.advanceTimersByTime(5000)
    ticker.start()
    vi.advanceTimersByTime(1000)
    // The seconds spent stopped don't count: 99:59:58 and two ticks make 100 hours, and the hours
    // don't wrap.
    expect(onTick).toHaveBeenLastCalledWith('100<small>:</small>00<small>:</small>00', {
      hour: 100,
      minute: 0,
      second: 0,
    })
    ticker.Reset()
    expect(vi.getTimerCount()).toBe(0)
  })

  test('a new one ends the one that runs, and is not stopped by it', () => {
    const [first, second] = [vi.fn<OnTick>(), vi.fn<OnTick>()]
    const old = duration.NSTimer(first)
    old.start()
    duration.NSTimer(second).start()
    // The old ticker clears only its own interval, which the start of the second has already
    // ended.
    old.stop()
    vi.advanceTimersByTime(2000)
    expect(first).not.toHaveBeenCalled()
    expect(second).toHaveBeenCalledTimes(2)
  })
})
