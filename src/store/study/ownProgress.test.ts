import { expect, test } from 'vitest'
import { isSeenBehind } from '@/commons/network/copies'
import { rootVm } from '@/commons/session/setVm'
import { countedSince, noteProgress } from './ownProgress'

test.each([
  ['the one before', '40', 49],
  ['an earlier one', '12.0', 49],
  ['none', undefined, 49],
  ['itself', '49', 49],
  ['one that another device has come to since', '55', 55],
])('a place that was counted, and an answer that tells %s', async (_, told, expected) => {
  localStorage.clear()
  rootVm.global = { currentUser: { id: 'ada' } }
  const section = { courseId: 'c', resourceId: 'r', finishStatus: 1 }
  noteProgress({ ...section, lessonLocation: 12 }, 5)
  noteProgress({ ...section, lessonLocation: 40 }, 12)
  noteProgress({ ...section, lessonLocation: 49 }, 40)
  const upToDate = await countedSince('c', Date.now() + 1)
  const progress = { finishStatus: 1, ...(told !== undefined && { lessonLocation: told }) }
  expect(Number(upToDate('r', progress).lessonLocation)).toBe(expected)
  // It is under way, as the answer says.
  expect(isSeenBehind()).toBe(false)
})
