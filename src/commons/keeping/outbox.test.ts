/*
 * Runs lines from `createLine` on fake timers, with senders whose answers decide whether another
 * try is planned. Each test gets a signed-in member first, since a line without one returns before
 * it loads its sender.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { rootVm, setVm } from '../session/setVm'
import { type Sender, createLine } from './outbox'
import { noteTurn } from './pauses'

beforeEach(() => {
  vi.useFakeTimers()
  setVm({ $store: { state: { login: { isLogin: true } } }, $router: {} } as never)
  rootVm.global = { currentUser: { id: 'ada' } }
})

test('what waits is tried after growing pauses, and at once when asked', async () => {
  let isWaiting = true
  const sender = vi.fn<Sender>(async () => isWaiting)
  const line = createLine(async () => sender)
  void line()
  await vi.advanceTimersByTimeAsync(0)
  expect(sender).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(3_600_000)
  // 5 s, doubling to 5 minutes, each up to half as long again.
  const tries = sender.mock.calls.length
  // Without the random part, six pauses take 315 s and ten of 300 s still fit into the hour: 17
  // tries with the first.
  expect([tries >= 14, tries <= 19]).toEqual([true, true])

  isWaiting = false
  void line()
  await vi.advanceTimersByTimeAsync(3_600_000)
  // The prompt clears the pending timer, and an answer of `false` sets no new one.
  expect(sender).toHaveBeenCalledTimes(tries + 1)
})

test('behind the request of a killed page it is tried as soon as that must be over', async () => {
  const sender = vi.fn<Sender>(async () => true)
  noteTurn('a section', Date.now() + 2000)
  void createLine(async () => sender)()
  // The turn ends in 2000 ms, plus 1, which is less than the first pause of at least 5000.
  await vi.advanceTimersByTimeAsync(2001)
  expect(sender).toHaveBeenCalledTimes(2)
})

test('a call during a sending is followed by another one, never beside it', async () => {
  let isSending = false
  const sender = vi.fn<Sender>(async () => {
    expect(isSending).toBe(false)
    isSending = true
    await new Promise((resolve) => setTimeout(resolve, 1000))
    isSending = false
    return false
  })
  const line = createLine(async () => sender)
  // The second and third call only set a flag, so together they add one sending.
  for (const _ of [1, 2, 3]) void line()
  await vi.runAllTimersAsync()
  expect(sender).toHaveBeenCalledTimes(2)
})

test('nothing is sent for nobody', async () => {
  rootVm.$store.state.login.isLogin = false
  const load = vi.fn<() => Promise<Sender>>()
  void createLine(load)()
  await vi.runAllTimersAsync()
  expect(load).not.toHaveBeenCalled()
})
