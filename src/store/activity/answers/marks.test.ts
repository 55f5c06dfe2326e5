/*
 * Pins down which typed marks `markProblem` accepts and which problem it names, against a limit of
 * 500 hundredths, that is 5 points.
 */
import { expect, test } from 'vitest'
import { markProblem } from './marks'

test.each([
  ['3', undefined],
  ['2.5', undefined],
  ['0', undefined],
  ['5', undefined],
  ['', 'markInputError'],
  ['.5', 'markInputError'],
  ['2.', 'markInputError'],
  ['2.55', 'markInputError'],
  ['a', 'markInputError'],
  ['-1', 'onliynum'],
  ['-.5', 'onliynum'],
  ['5.1', 'mark_error'],
])('a mark of "%s" out of 5: %s', (mark, problem) => expect(markProblem(mark, 500)).toBe(problem))
