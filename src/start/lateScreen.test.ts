/*
 * Checks with fake timers that a screen which never arrives is spoken of once, and one that stands
 * not at all. The routes give a screen at once, on demand, or never.
 */
import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { followLateScreens } from './lateScreen'

const said = vi.hoisted(() => vi.fn<() => Promise<void>>(async () => {}))
vi.mock('../commons/screen/feedback', () => ({ toast: said }))

test('a screen without any answer is spoken of after a while, one that stands never', async () => {
  vi.useFakeTimers()
  said.mockResolvedValue()
  const screen = { render: () => null }
  let arrive = (_: typeof screen) => {}
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/there', component: screen },
      { path: '/slow', component: () => new Promise((resolve) => (arrive = resolve)) },
      { path: '/late', component: () => new Promise<never>(() => {}) },
    ],
  })
  followLateScreens(router)
  await router.push('/there')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(said).not.toHaveBeenCalled()
  // What the member no longer waits for may still arrive.
  void router.push('/slow')
  await vi.advanceTimersByTimeAsync(1000)
  void router.push('/late')
  await vi.advanceTimersByTimeAsync(1000)
  // This ends a navigation that '/late' has already cancelled. If it stopped the timer, nobody
  // would hear that '/late' is still missing.
  arrive(screen)
  await vi.advanceTimersByTimeAsync(60_000)
  // The timer of '/slow' was replaced after one second, so only that of '/late' runs its full ten.
  expect(said).toHaveBeenCalledOnce()
})
