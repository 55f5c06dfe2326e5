import type { LectureActivityRow } from '@/store/profile/lecturerActions'
import { store } from '@/store/store'

/** Without saying in which role, whoever teaches would land on the enrolment. */
export async function openTaughtClass({ classInfo }: LectureActivityRow): Promise<void> {
  if (!classInfo?.id) return
  await store.dispatch('before_goto_class', { key: { id: String(classInfo.id), isLecturer: true } })
}
