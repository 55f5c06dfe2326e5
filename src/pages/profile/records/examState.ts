import { asOpened } from '@/components/exam/openedExam'
import { canWithdraw, examHelp } from '@/store/activity/examHelp'
import type { ExamUserRecord } from '@/store/activity/examTypes'
import type { OwnExam } from '@/store/profile/recordTypes'

/** As the list names them: 1 to be taken, 2 to come, 3 sign-up in review, 4 done, 5 in progress. */
export type RecordStatus = 0 | 1 | 2 | 3 | 4 | 5

/** By what the member may do with an exam now. Whatever stands in no list has none. */
const STATUSES: Partial<Record<number, RecordStatus>> = {
  2: 3,
  3: 2,
  4: 2,
  5: 1,
  14: 5,
  18: 1,
  25: 5,
  28: 2,
  29: 2,
  30: 2,
}

const asRecord = (exam: OwnExam) => exam as unknown as ExamUserRecord
export const codeOf = (exam: OwnExam): number => examHelp.getUserStatusOfExam(asRecord(exam), true)

export function getRecordStatus(exam: OwnExam): RecordStatus {
  const code = codeOf(exam)
  const isOver = examHelp.isExamDetail(code) || [8, 11, 17, 20, 32].includes(code)
  return isOver ? 4 : (STATUSES[code] ?? 0)
}

export const isSignedUp = (exam: OwnExam): boolean => !examHelp.needSignUp(asRecord(exam))

/** What can be done with an exam from its row. */
export function choicesFor(exam: OwnExam): ('cancel' | 'again')[] {
  const code = codeOf(exam)
  if (canWithdraw(code)) return ['cancel']
  const mayRepeat = examHelp.isReExam(code) && !examHelp.isNotAllowRepeat(asRecord(exam), code)
  return mayRepeat ? ['again'] : []
}

export const isShowExamRecordBtn = (exam: OwnExam): boolean => examHelp.hasExamed(asRecord(exam))

export const sheetOf = (exam: OwnExam) => ({
  id: exam.id,
  ...asOpened(asRecord(exam), codeOf(exam)),
})
