/*
 * Runs useRelatedCourses against a faked back end, in an effect scope of its own, since no
 * component is there to hold its watchers. One course changes to another while a batch is still on
 * its way.
 */
import { expect, test, vi } from 'vitest'
import { effectScope, reactive } from 'vue'
import type { Topic } from '@/store/study/types'
import { answer } from '../../../../../tests/backEnd'
import { useRelatedCourses } from './useRelatedCourses'

const PATH = 'course-study/course-info/related'

test('related courses come by batches, start over after the last, and belong to the open course', async () => {
  let letGo = () => {}
  const late = new Promise<void>((resolve) => (letGo = resolve))
  answer({
    [PATH]: async ({ courseId, page }: Record<string, string>) => {
      if (courseId === 'a' && page === '2') await late
      const items =
        page === '2' ? [{ id: `${courseId}4` }] : [1, 2, 3].map((n) => ({ id: `${courseId}${n}` }))
      // Four records in batches of three make two pages: three courses, then one.
      return { items, recordCount: 4 }
    },
  })
  const course = reactive({ courseId: 'a', topics: [] as Topic[] })
  const scope = effectScope()
  const { courseRelateds, getRelated } = scope.run(() => useRelatedCourses(() => course))!
  const shown = () => courseRelateds.value.map(({ id }) => id).join()
  expect(shown()).toBe('')

  course.topics = [{ id: 1, name: 'Planning' }]
  await vi.waitFor(() => expect(shown()).toBe('a1,a2,a3'))
  // Asks for page 2 of course a, which hangs until letGo is called.
  const overtaken = getRelated()
  course.courseId = 'b'
  await vi.waitFor(() => expect(shown()).toBe('b1,b2,b3'))
  letGo()
  await overtaken
  // The late answer for a would have shown a4; it must not replace the batch of b.
  expect(shown()).toBe('b1,b2,b3')

  await getRelated()
  expect(shown()).toBe('b4')
  await getRelated()
  expect(shown()).toBe('b1,b2,b3')
  scope.stop()
})
