import { messageBox } from '@/commons/screen/feedback'
import { isSureToRetake, withNotes } from './examBoxes'
import type { ExamEntryRequest } from './examEntry'
import { examHelp } from './examHelp'
import type { ExamUserRecord } from './examTypes'
import { type Next, questionFor } from './sectionQuestion'

/**
 * What the member wants of an exam of a course or class. An attempt can't be given back: it begins only on their
 * word, whichever way led here.
 */
export async function wishFor(
  exam: ExamUserRecord,
  { fromRecords, sectionId, from }: ExamEntryRequest,
): Promise<Next | undefined> {
  // The button beneath the attempts says what it does, but for what another attempt costs.
  if (fromRecords) {
    const isAgain = examHelp.isReExam(examHelp.getUserStatusOfExam(exam))
    return !isAgain || (await isSureToRetake(exam)) ? 'paper' : undefined
  }
  const question = questionFor(exam, from === 'train')
  if (!question) return 'paper'
  // A result costs nothing. Only who has several attempts finds the others by the box.
  const isResultAlone = question.confirm === 'result' && !question.cancel
  if (isResultAlone && !examHelp.showExamRecords(exam)) return 'result'
  const answer = await messageBox(withNotes(exam, question.box, sectionId))
  return answer === 'closed' ? undefined : question[answer]
}
