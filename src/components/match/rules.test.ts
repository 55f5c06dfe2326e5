/*
 * Pins down when a stage's result may be seen and how scores in hundredths are written.
 */
import { expect, test } from 'vitest'
import { audienceScore, scoreText, showsResult } from './rules'

test.each([
  [{ isLast: 0, isFinish: 1 }, 0, true],
  [{ isLast: 0, isFinish: 0 }, 1, false],
  [{ isLast: 1, isFinish: 1 }, 0, false],
  [{ isLast: 1, isFinish: 1 }, 1, true],
  [null, 1, false],
])('the result of %j shows with a finished competition %s: %s', (stage, isOver, isShown) => {
  expect(showsResult(stage, isOver)).toBe(isShown)
})

test('scores in hundredths on either scale', () => {
  // Both give a share of 85: 8500 / 100 on the scale of a hundred, 850 / 10 on that of ten.
  expect(audienceScore(8500, 1)).toEqual({ text: '85.0', share: 85 })
  expect(audienceScore(850, 0)).toEqual({ text: '8.5', share: 85 })
  expect(audienceScore(null, 1)).toEqual({ text: '0.0', share: 0 })
  expect([0, 8650, null].map(scoreText)).toEqual(['0', '86.5', '0'])
})
