import { type Ref, nextTick, shallowRef } from 'vue'
import type { OpenedExam } from '@/components/exam/ExamRecords.vue'
import { examHelp } from '@/store/activity/examHelp'
import { store } from '@/store/store'
import { SectionType, type SubjectItem } from '@/store/study/types'
import { isPassed } from './levels'

type Sheet = { open: (exam: OpenedExam) => void } | null

/** An exam that has been passed shows its attempts, and offers another one where there may be one. */
export function usePassedExam(openER: Readonly<Ref<Sheet>>) {
  const selectedSection = shallowRef<SubjectItem>()

  const isPassedExam = (item: SubjectItem) =>
    Number(item.sectionType) === SectionType.exam && isPassed(item)

  async function showRecords(item: SubjectItem): Promise<void> {
    selectedSection.value = item
    const { resourceId: id } = item
    const [exam] = await Promise.all([
      store.dispatch('getExamBasicAction', id).catch(() => undefined),
      nextTick(),
    ])
    const code = exam ? examHelp.getUserStatusOfExam(exam) : 0
    openER.value?.open({
      id,
      duration: exam?.duration ?? 0,
      examUserState: exam && examHelp.isNotAllowRepeat(exam, code) ? 0 : code,
      canViewDetail: Boolean(exam && examHelp.canShowViewDetailButton(exam)),
    })
  }

  return { selectedSection, isPassedExam, showRecords }
}
