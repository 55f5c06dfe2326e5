/*
 * Checks the level lookup and the rise, with rules that come unsorted and with their experience as
 * text.
 */
import { expect, test } from 'vitest'
import { hasRisen, levelOf } from './levels'

const rules = [200, 0, 100].map((exp) => ({ exp: String(exp), name: `from ${exp}` }))

// A gain of 20 that ends at 119 began at 99, below the threshold of 100; one that ends at 120
// began on it, so nobody has risen.
test.each([
  [0, 'from 0', 'from 100', 0, false],
  [100, 'from 100', 'from 200', 20, true],
  [120, 'from 100', 'from 200', 20, false],
  [119, 'from 100', 'from 200', 20, true],
  [250, 'from 200', undefined, 60, true],
  [250, 'from 200', undefined, 0, false],
  [-1, undefined, 'from 0', 0, false],
])('with %i experience', (experience, level, next, gain, isNew) => {
  const standing = levelOf(rules, experience)
  expect([standing.getLevel?.name, standing.nextLevel?.name]).toEqual([level, next])
  expect(hasRisen(standing, experience, gain)).toBe(isNew)
})
