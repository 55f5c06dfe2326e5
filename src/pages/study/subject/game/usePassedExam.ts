import { type Ref, nextTick, shallowRef } from 'vue'
import type { OpenedExam } from '@/components/exam/ExamRecords.vue'
import { openedExam } from '@/components/exam/openedExam'
import { SectionType, type SubjectItem } from '@/store/study/types'
import { isPassed } from './levels'

type Sheet = { open: (exam: OpenedExam) => void } | null

/** An exam that has been passed shows its attempts, and offers another one where there may be one. */
export function usePassedExam(openER: Readonly<Ref<Sheet>>) {
  const selectedSection = shallowRef<SubjectItem>()

  const isPassedExam = (item: SubjectItem) =>
    item.sectionType === SectionType.exam && isPassed(item)

  async function showRecords(item: SubjectItem): Promise<void> {
    selectedSection.value = item
    const [exam] = await Promise.all([openedExam(item.resourceId), nextTick()])
    openER.value?.open({ ...exam, sectionId: item.id })
  }

  return { selectedSection, isPassedExam, showRecords }
}
