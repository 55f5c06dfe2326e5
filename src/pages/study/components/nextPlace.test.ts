/*
 * Pins down which section a course offers next, from the status of each section, the one just left
 * (`own`) and the latest one visited (`latest`). Sections are written as a string of digits, and
 * each case expects an index or nothing.
 */
import { expect, test } from 'vitest'
import { nextPlace } from './nextPlace'
import type { Place } from './useLearning'

/** One digit for each section: its `finishStatus`. */
const courseOf = (statuses: string) =>
  [...statuses].map(
    (status, id) => ({ item: { id, finishStatus: Number(status) }, isLocked: false }) as Place,
  )

// Read '2102' with `latest` 3 like this: section 3 is finished and none lies behind it, so the
// search turns back to section 1, the first that isn't finished.
test.each([
  ['a course begins at its first section', '000', {}, 0],
  ['it goes on at the latest one', '100', { latest: 2 }, 2],
  ['behind a finished one, not at what was left out before', '0200', { latest: 1 }, 2],
  ['it goes on with what is left', '2102', { latest: 3 }, 1],
  ['work that awaits a review is passed over', '2501', {}, 2],
  [
    'so is an exam that awaits its marks, also where it was the latest one',
    '2710',
    { latest: 1 },
    2,
  ],
  ['work that was sent back is due again', '261', {}, 1],
  ['with nothing else left it is offered', '252', {}, 1],
  ['behind a section comes the next one', '0100', { own: 1 }, 2],
  ['behind the last one comes what was left out', '0021', { own: 3 }, 0],
  ['behind a section, too, others are not waited for', '0250', { own: 1 }, 3],
  ['who has done all may begin again', '222', { latest: 1 }, 1],
  ['or go on to the next one', '222', { own: 1 }, 2],
  ['with only itself left, nothing follows', '212', { own: 1 }, undefined],
  ['but nothing follows the last one', '222', { own: 2 }, undefined],
])('%s', (_, statuses, { own = -1, latest = -1 }: { own?: number; latest?: number }, expected) => {
  const places = courseOf(statuses)
  // An index of -1 finds no place, so a case that leaves out `own` or `latest` passes undefined
  // for it.
  const next = nextPlace(places, () => true, { own: places[own], latest: places[latest] })
  // Undefined passes through `&&` as it is, which lets a case expect that nothing follows.
  expect(next && places.indexOf(next)).toBe(expected)
})
