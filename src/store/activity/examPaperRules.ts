import type { ExamPaperReply } from './examTypes'

const ACTIVITY = 1

export const examNotPass = ({ examRegist }: ExamPaperReply): boolean =>
  (examRegist?.passStatus ?? 1) === 1

/** Answers of an exam that is an activity of its own stay hidden: until it ends, or until it is passed. */
export function isAllowViewAnswer(exam: ExamPaperReply): boolean {
  if (exam.sourceType !== ACTIVITY) return false
  if (exam.isShowAnswerImmed === 2) return examNotPass(exam)
  const now = exam.examRecord.currentTime || Date.now()
  return exam.isShowAnswerImmed === 0 && (exam.endTime ?? 0) > now
}

/** The same for an exam of a course or a class, which may be seen once it is passed. */
export const classViewAnswer = (exam: ExamPaperReply): boolean =>
  exam.sourceType > ACTIVITY && exam.isShowAnswerImmed === 2 && examNotPass(exam)

/** How much of a result may be seen now; -1: nothing but the paper and what was answered. */
export const shownRule = (exam: ExamPaperReply): number =>
  isAllowViewAnswer(exam) || classViewAnswer(exam) ? -1 : exam.showAnswerRule
