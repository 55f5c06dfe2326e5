/*
 * Caches one section out of a course of three and looks at the task that is handed to the download
 * queue. The store's dispatch is replaced, so nothing is really downloaded.
 */
import { expect, test, vi } from 'vitest'
import { setVm } from '@/commons/session/setVm'
import { store } from '@/store/store'
import '@/store/screenModules'
import type { CourseSection } from '@/store/study/types'
import { cacheSections } from './cacheSections'

test('a section keeps its place in the course, however few are taken along', async () => {
  setVm({ $store: store, $router: {} as never })
  const section = (id: number) => ({ id, name: `s${id}` }) as CourseSection
  store.state.study.courseChapters = [
    { id: 1, name: 'a', courseChapterSections: [section(11), section(12)] },
    { id: 2, name: 'b', courseChapterSections: [section(21)] },
  ] as never
  const dispatch = vi.spyOn(store, 'dispatch').mockResolvedValue(true as never)
  await cacheSections([section(21)], async () => ({ url: '/21', extention: 'pdf', size: 1 }))
  // The order across both chapters is 11, 12, 21: so 21 gets index 2, though it is first in its
  // own.
  expect(dispatch).toHaveBeenCalledWith('startDownload', {
    type: 'course',
    downSection: expect.objectContaining({ childId: '21', index: 2 }),
  })
})
