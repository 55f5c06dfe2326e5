/*
 * Feeds `caughtUp` a row of answers and checks its outcome, how often it asked, and whether it
 * noted a copy that is behind.
 */
import { expect, test, vi } from 'vitest'
import { isSeenBehind } from '@/commons/network/copies'
import { HttpFailure } from '@/commons/network/http'
import { caughtUp } from './caughtUp'

const gone = new HttpFailure(404)
const lost = new HttpFailure(0)

// The number is the age of the writing in ms. With one question a second, the seventh 'old' comes
// 6 s after it and is accepted.
test.each([
  ['knows of it at once', 0, ['new'], 'new'],
  ['was behind', 0, [gone, 'old', 'new'], 'new'],
  ['never hears of it', 0, Array(7).fill('old'), 'old'],
  ['must know by now', 6000, ['old'], 'old'],
  ['must know by now, and refuses', 6000, [gone], gone],
  ['is out of reach', 0, [lost], lost],
])('a back end that %s is asked no more than that takes', async (_, age, answers, outcome) => {
  localStorage.clear()
  vi.useFakeTimers()
  const ask = vi.fn<() => Promise<string>>()
  for (const one of answers)
    if (typeof one === 'string') ask.mockResolvedValueOnce(one)
    else ask.mockRejectedValueOnce(one)
  const found = caughtUp(Date.now() - age, ask, (answer) => answer === 'new').catch((why) => why)
  await vi.advanceTimersByTimeAsync(20_000)
  expect([await found, ask.mock.calls.length]).toEqual([outcome, answers.length])
  // A refusal before the new answer isn't enough: an old answer must have come.
  expect(isSeenBehind()).toBe(outcome === 'new' && answers.some((one) => one === 'old'))
  vi.useRealTimers()
})
