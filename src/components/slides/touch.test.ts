/*
 * Checks the direction codes at the tap limit and on the diagonals, where ties go to 4, 1 or 3.
 */
import { expect, test } from 'vitest'
import touch from './touch'

test.each([
  [9, 9, 0],
  [-9, 0, 0],
  [10, 0, 4],
  [20, 20, 4],
  [20, -20, 1],
  [-20, -20, 1],
  [0, 20, 2],
  [-20, 20, 3],
  [-20, 0, 3],
  [-20, -19, 3],
])('a movement by %d, %d has the direction %d', (dx, dy, code) => {
  expect(touch.getDirection(100, 100, 100 + dx, 100 + dy)).toBe(code)
})
