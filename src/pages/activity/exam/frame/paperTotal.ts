import { texts } from '@/i18n'
import type { ExamPaperReply } from '@/store/activity/examTypes'

/** How much there is on a paper, and what it is worth. */
export function paperTotal(exam?: ExamPaperReply): string {
  const { questionNum = 0, totalScore = 0 } = exam?.paper ?? {}
  return texts.activityStrings.sheet.str5
    .replace('{0}', String(questionNum))
    .replace('{1}', String(totalScore / 100))
}
