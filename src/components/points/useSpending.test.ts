/*
 * Runs `spend` with the feedback module mocked, so that the answer to the question is set by each
 * test and what the member is told can be counted. The cases cover how a payment may end, and what
 * keeps `pay` from being called at all.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { HttpFailure } from '@/commons/network/http'
import { useSpending } from './useSpending'

/**
 * Hoisted, because `vi.mock` is moved above the imports and its factory needs this object.
 */
const said = vi.hoisted(() => ({ toast: vi.fn(), toastFailure: vi.fn(), messageBox: vi.fn() }))
vi.mock('@/commons/screen/feedback', () => said)

beforeEach(() => {
  vi.clearAllMocks()
  said.messageBox.mockResolvedValue('confirm')
})

const refused = (errorCode: number) => new HttpFailure(400, { errorCode })

// 71001 is among `paidCodes` and counts as paid; 33010 is not, so `buy` throws it on and the
// failure is told.
test.each([
  ['paid', undefined, true],
  ['refused', refused(33010), false],
  ['paid before', refused(71001), true],
])('%s', async (_, failure, isDone) => {
  const { spend } = useSpending()
  const pay = vi.fn<(price: number) => Promise<void>>(async () => {
    if (failure) throw failure
  })
  const done = await spend({
    price: async () => 20,
    question: (price) => `${price}?`,
    pay,
    paidCodes: [71001],
    otherwise: 'no luck',
  })
  expect(done).toBe(isDone)
  expect(said.messageBox.mock.calls[0]![0]).toMatchObject({ message: '20?' })
  expect(pay).toHaveBeenCalledExactlyOnceWith(20)
  expect(said.toastFailure).toHaveBeenCalledTimes(isDone ? 0 : 1)
})

test('nothing is spent without a price or a yes, nor twice at once', async () => {
  const { spend } = useSpending()
  const pay = vi.fn(async () => {})
  const spending = { price: () => 5, question: String, pay, otherwise: '' }
  expect(await spend({ ...spending, price: async () => undefined })).toBe(false)
  said.messageBox.mockResolvedValueOnce('cancel')
  expect(await spend(spending)).toBe(false)
  // The screen shows another price.
  said.messageBox.mockResolvedValueOnce('cancel')
  // There is no `question` here, yet 50 differs from the 8 shown, so `buy` still asks.
  expect(await spend({ price: () => 50, shown: 8, pay, otherwise: '' })).toBe(false)
  expect(pay).not.toHaveBeenCalled()
  expect(await Promise.all([spend(spending), spend(spending)])).toEqual([true, false])
  expect(pay).toHaveBeenCalledOnce()
})
