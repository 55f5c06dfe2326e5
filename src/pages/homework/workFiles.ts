import type { StudyTaskProgress } from '@/store/home/messageTypes'
import { store } from '@/store/store'
import type { StoredFile } from '@/store/sys/fileActions'

/** The records of the files that were handed in. One that can't be had keeps its id. */
export function filesOf({ attachmentId }: StudyTaskProgress): Promise<Partial<StoredFile>[]> {
  const ids = String(attachmentId ?? '')
    .split(',')
    .filter(Boolean)
  return Promise.all(
    ids.map((id) => store.dispatch('messageStudyTaskStudentWork', id).catch(() => ({ id }))),
  )
}
