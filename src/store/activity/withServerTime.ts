import { inTime } from '@/commons/keeping/inTime'
import { rootVm } from '@/commons/session/setVm'
import type { ExamUserRecord } from './examTypes'

/** In ms. After it the phone's own clock has to do. */
const PATIENCE = 1500

/** An exam that the member has never begun may come without the time: whether it is open is not for the phone to say. */
export async function withServerTime(exam: ExamUserRecord): Promise<ExamUserRecord> {
  const { examRecord, startTime, endTime, applicantStartTime, applicantEndTime } = exam
  const isTimed = startTime || endTime || applicantStartTime || applicantEndTime
  if (examRecord?.currentTime || !isTimed) return exam
  let currentTime: number | undefined
  const asked = rootVm.$store.dispatch('messageServiceTime').then((time) => (currentTime = time))
  await inTime(asked, PATIENCE)
  return currentTime ? { ...exam, examRecord: { ...examRecord, currentTime } } : exam
}
