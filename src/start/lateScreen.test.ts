import { expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { followLateScreens } from './lateScreen'

const said = vi.hoisted(() => vi.fn<() => Promise<void>>(async () => {}))
vi.mock('../commons/screen/feedback', () => ({ toast: said }))

test('a screen without any answer is spoken of after a while, one that stands never', async () => {
  vi.useFakeTimers()
  said.mockResolvedValue()
  const screen = { render: () => null }
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/there', component: screen },
      { path: '/late', component: () => new Promise<never>(() => {}) },
    ],
  })
  followLateScreens(router)
  await router.push('/there')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(said).not.toHaveBeenCalled()
  void router.push('/late')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(said).toHaveBeenCalledOnce()
})
