/*
 * Runs the clean-up behind deleted downloads against a mocked study table, with the real store in
 * place because the clean-up also looks through the queue for tasks sharing the file.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { OffCSDao } from '@/dao/study/course/OffCSDao'
import type { OffcsRecord } from '@/dao/study/course/offcsRecord'
import { store } from '@/store/store'
import type { DownloadInfo } from './queue'
import { forget } from './downloadManager'
import { setVm } from '../session/setVm'

beforeEach(() => setVm({ $store: store, $router: {} as never }))

test('a deleted download takes its study record along, unless that holds time not yet sent', async () => {
  vi.spyOn(OffCSDao, 'selectOffcsInfo').mockImplementation(({ id }) =>
    Promise.resolve({ rows: [{ id, studyTime: id === 'studied' ? 30 : 0 } as OffcsRecord] }),
  )
  const remove = vi.spyOn(OffCSDao, 'deleteOffcsInfo').mockResolvedValue()
  for (const childId of ['studied', 'untouched']) {
    forget({ type: 'course', childId, userId: 'ada', url: `files/${childId}` } as DownloadInfo)
  }
  // The clean-up returns nothing to await: its lookup and deletion go on in the background, so the
  // test polls until the deletion shows.
  await vi.waitFor(() => expect(remove).toHaveBeenCalled())
  expect(remove.mock.calls).toEqual([[{ id: 'untouched' }, 'ada']])
})
