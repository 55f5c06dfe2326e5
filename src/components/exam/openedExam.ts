import { examHelp } from '@/store/activity/examHelp'
import type { ExamUserRecord } from '@/store/activity/examTypes'
import { upToDate } from '@/store/activity/ownExam'
import { masked } from '@/store/masked'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import type { OpenedExam } from './ExamRecords.vue'

/** What the sheet with the attempts has to know of an exam, by the member's record of it. */
export function asOpened(
  exam: ExamUserRecord,
  code = examHelp.getUserStatusOfExam(exam),
): Omit<OpenedExam, 'id'> {
  const isClosed = exam.clientType === 1 || examHelp.isNotAllowRepeat(exam, code)
  return {
    duration: exam.duration ?? 0,
    examUserState: isClosed ? 0 : code,
    canViewDetail: examHelp.canShowViewDetailButton(exam),
  }
}

/** The same where only its id is known. The attempts show also without. */
export async function openedExam(id: Id): Promise<OpenedExam> {
  const exam = await masked(store, () => store.dispatch('getExamBasicAction', id)).catch(
    () => undefined,
  )
  return { id, ...(exam && asOpened(upToDate(id, exam))) }
}
