/*
 * Runs the asking inside a mounted app on fake timers, with promises that the test resolves by
 * hand, so it decides when a request ends.
 */
import { createApp } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useAskingAgain } from './useAskingAgain'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('an answer that comes after the screen was left is the last one asked for', async () => {
  let answer = () => {}
  const ask = vi.fn(() => new Promise<void>((resolve) => (answer = resolve)))
  const app = createApp({ setup: () => (useAskingAgain(() => true, ask), () => null) })
  app.mount(document.createElement('div'))
  await vi.advanceTimersByTimeAsync(10_000)
  answer()
  await vi.advanceTimersByTimeAsync(20_000)
  expect(ask).toHaveBeenCalledTimes(2)

  app.unmount()
  // `answer` now belongs to the second request, which was still open when the app was unmounted.
  answer()
  await vi.advanceTimersByTimeAsync(600_000)
  expect(ask).toHaveBeenCalledTimes(2)
})
