/*
 * Fetches the exam behind a session's resource and opens the sheet with it, under the resource's
 * name.
 */
import { type Ref, ref } from 'vue'
import type ExamRecords from '@/components/exam/ExamRecords.vue'
import { openedExam } from '@/components/exam/openedExam'
import type { LiveResourceItem } from '@/store/activity/genseeTypes'
import { staying } from '@/store/staying'

/** The sheet with the member's attempts at an exam of the session. */
export function useExamRecords(sheet: Ref<InstanceType<typeof ExamRecords> | null>) {
  const selectedSection = ref('')

  async function showRecords({ genseeBusiness }: LiveResourceItem): Promise<void> {
    // Taken before the wait, so that an exam arriving after the member has gone changes neither
    // name nor sheet.
    const isHere = staying()
    const exam = await openedExam(genseeBusiness.businessId)
    if (!isHere()) return
    selectedSection.value = genseeBusiness.businessName
    sheet.value?.open(exam)
  }

  return { selectedSection, showRecords }
}
