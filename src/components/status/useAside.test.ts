/*
 * Drives `useAside` through a real component inside `KeepAlive`, with fake timers in place of its
 * pauses. `open` mounts it and hands out the answer, `load`, a switch that puts the screen aside
 * or brings it back, and the unmounting. The tests then count the calls of `ask` to tell who
 * caused a request and when requests stop.
 */
import { KeepAlive, createApp, h, nextTick, ref } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { HttpFailure } from '@/commons/network/http'
import { askForMissing, useAside } from './useAside'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A kept screen with what stands beside its main thing. */
async function open(ask: () => Promise<unknown>) {
  let aside!: ReturnType<typeof useAside<unknown>>
  const Part = { setup: () => ((aside = useAside(ask)), () => h('p')) }
  const Screen = { render: () => h('div', h(Part)) }
  const isHere = ref(true)
  // Swapping in the `i` deactivates the screen without unmounting it, so its state and any timer
  // of `useAside` live on.
  const app = createApp(() => h(KeepAlive, () => (isHere.value ? h(Screen) : h('i'))))
  app.mount(document.createElement('div'))
  // Moving on by 0 ms lets the first request settle before a test looks at the answer.
  await vi.advanceTimersByTimeAsync(0)
  const turn = async (toIt: boolean) => {
    isHere.value = toIt
    await nextTick()
    await vi.advanceTimersByTimeAsync(0)
  }
  return { answer: aside.answer, load: aside.load, turn, end: () => app.unmount() }
}

test('what failed is unknown, and asked for by itself until it is there', async () => {
  const ask = vi
    .fn()
    .mockRejectedValueOnce(new HttpFailure(500))
    .mockRejectedValueOnce(new HttpFailure(0))
    .mockResolvedValue(['news'])
  const { answer } = await open(ask)
  expect(answer.value).toBeUndefined()
  // The pauses are 2 s and 5 s, so the third try comes after 7 s and succeeds within these ten.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(answer.value).toEqual(['news'])
  await vi.advanceTimersByTimeAsync(60_000)
  expect(ask).toHaveBeenCalledTimes(3)
})

test.each([
  ['the member asks for the list anew', async () => askForMissing()],
  ['the network returns', async () => void window.dispatchEvent(new Event('online'))],
  [
    'the member comes back',
    async (turn: (toIt: boolean) => Promise<void>) => {
      await turn(false)
      await turn(true)
    },
  ],
])('after a long failure it is asked for once %s', async (_, happens) => {
  const ask = vi.fn().mockRejectedValue(new HttpFailure(0))
  const { answer, turn } = await open(ask)
  await vi.advanceTimersByTimeAsync(300_000)
  const tries = ask.mock.calls.length
  // After the first request come three tries, at 2, 7 and 22 s; then the pauses are used up and it
  // waits for an event.
  expect(tries).toBeLessThan(6)
  ask.mockResolvedValue('there')
  await happens(turn)
  await vi.advanceTimersByTimeAsync(0)
  expect(answer.value).toBe('there')
  expect(ask).toHaveBeenCalledTimes(tries + 1)
})

test('a screen that was put aside asks nothing', async () => {
  const ask = vi.fn().mockRejectedValue(new HttpFailure(0))
  const { turn } = await open(ask)
  await turn(false)
  // The timer set before the screen was left still fires at 2 s, but asks nothing and sets no
  // other.
  await vi.advanceTimersByTimeAsync(60_000)
  askForMissing()
  expect(ask).toHaveBeenCalledTimes(1)
})

test('a refusal is an answer; a renewal that fails takes nothing away', async () => {
  const refused = await open(() => Promise.reject(new HttpFailure(404)))
  expect(refused.answer.value).toBeNull()

  const ask = vi.fn().mockResolvedValueOnce(1).mockRejectedValueOnce(new HttpFailure(502))
  const known = await open(ask)
  await known.load()
  expect(known.answer.value).toBe(1)
})

test('who waits for it gets it although the screen has gone, which asks for nothing more', async () => {
  let reply = (_: unknown) => {}
  const ask = vi.fn(() => new Promise((resolve) => (reply = resolve)))
  const { answer, load, end } = await open(ask)
  // This second request takes over `reply`; the first one is never settled and no longer counts.
  const asked = load()
  end()
  reply('there')
  await asked
  expect(answer.value).toBe('there')

  ask.mockRejectedValue(new HttpFailure(0))
  await load()
  await vi.advanceTimersByTimeAsync(60_000)
  askForMissing()
  // One from mounting and two from `load`: after the unmounting a failure is neither timed nor
  // listed as missing.
  expect(ask).toHaveBeenCalledTimes(3)
})
