import { type Ref, ref } from 'vue'
import type ExamRecords from '@/components/exam/ExamRecords.vue'
import type { LiveResourceItem } from '@/store/activity/genseeTypes'

const FINISHED = [2, 4]

/** The sheet with the member's attempts at an exam of the session. */
export function useExamRecords(sheet: Ref<InstanceType<typeof ExamRecords> | null>) {
  const selectedSection = ref('')
  const userPassStatus = ref<number>()

  function showRecords({ genseeBusiness, finishStatus }: LiveResourceItem): void {
    selectedSection.value = genseeBusiness.businessName
    userPassStatus.value = FINISHED.includes(finishStatus ?? 0) ? 0 : 1
    sheet.value?.open({ id: genseeBusiness.businessId })
  }

  return { selectedSection, userPassStatus, showRecords }
}
