/*
 * Checks in two tables which bar a homework gets and how typed scores become tenths.
 */
import { expect, test } from 'vitest'
import { toTenths } from './score'
import { barOf } from './workBar'

const own = { isReview: false, isFromStudy: true, isPreview: false, isLoaded: true }
const by = { commitMemberName: 'Lin' }

// The order of rules shows here: status 3 gives pending despite a score of 85, and status 4 offers
// to submit despite 55.
test.each([
  [{}, own, 'submit'],
  [{}, { ...own, isLoaded: false }, 'empty'],
  [{}, { ...own, isPreview: true }, 'empty'],
  [{ ...by, finishStatus: 1, score: '' }, own, 'unscored'],
  [{ ...by, finishStatus: 1, score: 85 }, own, 8.5],
  [{ ...by, finishStatus: 3, score: 85 }, own, 'pending'],
  [{ ...by, finishStatus: 4, score: 55 }, own, 'submit'],
  [{ ...by, finishStatus: 4 }, { ...own, isReview: true, isFromStudy: false }, 'review'],
  [{}, { ...own, isReview: true }, 'empty'],
])('the bar of %j, seen with %j', (progress, look, bar) => {
  expect(barOf(progress, look)).toBe(bar)
})

// Number would read "1e2" as 100, but the pattern refuses it; "0" fails for a class, where scores
// begin at 1.
test.each([
  ['8.5', 'study', 85],
  ['85', 'study', 850],
  ['0.3', 'study', 3],
  ['', 'study', ''],
  ['8.55', 'study', undefined],
  ['101', 'study', undefined],
  ['1e2', 'study', undefined],
  ['85', 'class', 850],
  ['8.5', 'class', undefined],
  ['0', 'class', undefined],
] as const)('"%s" for a %s task', (typed, kind, tenths) => {
  expect(toTenths(typed, kind)).toBe(tenths)
})
