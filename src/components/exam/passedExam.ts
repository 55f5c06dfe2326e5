import { examHelp } from '@/store/activity/examHelp'
import { masked } from '@/store/masked'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import type { OpenedExam } from './ExamRecords.vue'

/** What the sheet with the attempts has to know of an exam that the member has taken. */
export async function passedExam(id: Id): Promise<OpenedExam> {
  const exam = await masked(store, () => store.dispatch('getExamBasicAction', id)).catch(
    () => undefined,
  )
  const code = exam ? examHelp.getUserStatusOfExam(exam) : 0
  return {
    id,
    duration: exam?.duration ?? 0,
    examUserState: exam && examHelp.isNotAllowRepeat(exam, code) ? 0 : code,
    canViewDetail: Boolean(exam && examHelp.canShowViewDetailButton(exam)),
  }
}
