/*
 * Moves `performance.now()` by hand and never advances the fake timers, so the seconds must come
 * from the clock and not from counted ticks.
 */
import { createApp } from 'vue'
import { expect, test, vi } from 'vitest'
import CTimer from './CTimer.vue'

test('counts real time, however seldom a hidden page ticks', () => {
  vi.useFakeTimers()
  const timer = createApp(CTimer).mount(document.createElement('div')) as unknown as {
    start(): void
    pause(): void
    reset(): void
    seconds: number
  }
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  timer.start()
  // A second start must not count double: 60 s stay 60.
  timer.start()
  const now = performance.now()
  vi.spyOn(performance, 'now').mockReturnValue(now + 60_000)
  expect(timer.seconds).toBe(60)
  vi.spyOn(performance, 'now').mockReturnValue(now + 90_000)
  expect(timer.seconds).toBe(90)
  timer.pause()
  // The 410 s that pass while paused add nothing.
  vi.spyOn(performance, 'now').mockReturnValue(now + 500_000)
  expect(timer.seconds).toBe(90)
  timer.reset()
  expect(timer.seconds).toBe(0)
  vi.useRealTimers()
})
