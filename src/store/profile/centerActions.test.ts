/*
 * Checks that getTaskFn still puts the tasks in the store when the second request, for the records
 * of their subjects, is refused.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { answer, refused } from '../../../tests/backEnd'
import '../screenModules'
import { store } from '../store'

afterEach(() => vi.unstubAllGlobals())

test("the profile home has its tasks where their subjects can't be read", async () => {
  const task = { id: 1, name: 'Lead well', businessType: 2, businessId: 7 }
  answer({ 'human/task': [task], 'course-study/course-info/front/find-by-ids': refused(2) })
  await store.dispatch('getTaskFn', {})
  expect(store.state.profile.profileTaskList).toEqual([task])
})
