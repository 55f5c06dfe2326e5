import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { removeCountDown, startCountDown } from './countDown'

type Listener = () => void
/**
 * Hoisted because the mock's factory runs before the module's ordinary constants exist.
 */
const app = vi.hoisted(() => ({ resume: undefined as Listener | undefined, pause: () => {} }))
vi.mock('./instanceManager', () => ({
  listenAppStateToggle(resume: Listener, pause: Listener) {
    Object.assign(app, { resume, pause })
  },
  removeListenAppStateToggle() {
    app.resume = undefined
  },
}))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  removeCountDown()
  vi.useRealTimers()
})

test('counts the seconds in the background', () => {
  const ticks: number[] = []
  startCountDown(60, (seconds) => ticks.push(seconds))
  // A second start while one runs is ignored; otherwise NaN would show up among the ticks.
  startCountDown(5, () => ticks.push(Number.NaN))
  expect(ticks).toEqual([60, 59])

  vi.advanceTimersByTime(2000)
  app.pause()
  vi.advanceTimersByTime(20_000)
  expect(ticks).toEqual([60, 59, 58, 57])
  app.resume!()
  // 20 silent seconds and the tick now due: 57 - 20 - 1 = 36.
  expect(ticks.slice(4)).toEqual([36])

  vi.advanceTimersByTime(60_000)
  expect(ticks.slice(-2)).toEqual([1, 0])
  expect(app.resume).toBeUndefined()
})

test('a tick may end it, and the next one starts afresh', () => {
  const ticks: number[] = []
  startCountDown(10, (seconds) => {
    ticks.push(seconds)
    // Ending from within the callback must also stop the timer that is calling it.
    if (seconds === 8) removeCountDown()
  })
  vi.advanceTimersByTime(10_000)
  startCountDown(3, (seconds) => ticks.push(seconds))
  expect(ticks).toEqual([10, 9, 8, 3, 2])
})
