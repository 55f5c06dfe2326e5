/*
 * Checks that entriesOf groups tasks by course and sorts the sections within each.
 */
import { expect, test } from 'vitest'
import type { DownloadInfo } from '@/commons/download/queue'
import { entriesOf } from './entries'

test('the sections of a course stand in its order, whenever they were asked for', () => {
  const task = (parentId: string, childId: string, index: number) =>
    [childId, { type: 'course', status: 12, parentId, childId, index } as DownloadInfo] as const
  // Queued as b3, a1, b0: course b is met first and stays first, while its sections turn from 3, 0
  // into 0, 3.
  const queue = Object.fromEntries([task('b', 'b3', 3), task('a', 'a1', 1), task('b', 'b0', 0)])
  const { courses } = entriesOf(queue, true)
  expect(courses.map(({ section }) => section.map(({ childId }) => childId))).toEqual([
    ['b0', 'b3'],
    ['a1'],
  ])
})
