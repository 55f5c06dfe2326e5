import { beforeEach, expect, test, vi } from 'vitest'
import { HttpFailure } from '@/commons/network/http'
import { useSpending } from './useSpending'

const said = vi.hoisted(() => ({ toast: vi.fn(), toastFailure: vi.fn(), messageBox: vi.fn() }))
vi.mock('@/commons/screen/feedback', () => said)

beforeEach(() => {
  vi.clearAllMocks()
  said.messageBox.mockResolvedValue('confirm')
})

const lost = new HttpFailure(0)
const refused = (errorCode: number) => new HttpFailure(400, { errorCode })

test.each([
  ['paid', undefined, true, true],
  ['refused', refused(33010), true, false],
  ['paid before', refused(71001), false, true],
  ['an answer got lost, the points are gone', lost, true, true],
  ['the request got lost', lost, false, false],
])('%s', async (_, failure, isTaken, isDone) => {
  vi.useFakeTimers()
  const { spend } = useSpending()
  const pay = vi.fn<(price: number) => Promise<void>>(async () => {
    if (failure) throw failure
  })
  const done = spend({
    price: async () => 20,
    question: (price) => `${price}?`,
    pay,
    isPaid: async () => isTaken,
    paidCodes: [71001],
    otherwise: 'no luck',
  })
  await vi.runAllTimersAsync()
  vi.useRealTimers()
  expect(await done).toBe(isDone)
  expect(said.messageBox.mock.calls[0]![0]).toMatchObject({ message: '20?' })
  expect(pay).toHaveBeenCalledExactlyOnceWith(20)
  expect(said.toastFailure).toHaveBeenCalledTimes(isDone ? 0 : 1)
})

test('nothing is spent without a price or a yes, nor twice at once', async () => {
  const { spend } = useSpending()
  const pay = vi.fn(async () => {})
  const spending = {
    price: () => 5,
    question: String,
    pay,
    isPaid: async () => false,
    otherwise: '',
  }
  expect(await spend({ ...spending, price: async () => undefined })).toBe(false)
  said.messageBox.mockResolvedValueOnce('cancel')
  expect(await spend(spending)).toBe(false)
  expect(pay).not.toHaveBeenCalled()
  expect(await Promise.all([spend(spending), spend(spending)])).toEqual([true, false])
  expect(pay).toHaveBeenCalledOnce()
})
