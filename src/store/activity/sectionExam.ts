import { type BoxAnswer, messageBox } from '@/commons/screen/feedback'
import { sayFailure } from '@/commons/screen/sayFailure'
import { HttpFailure } from '@/commons/network/http'
import { loadTexts } from '@/i18n'
import { latest } from '../latest'
import { masked } from '../masked'
import { staying } from '../staying'
import type { Context } from '../types'
import type { ExamState } from './exam'
import { withNotes } from './examBoxes'
import type { ExamEntryRequest } from './examEntry'
import type { ExamUserRecord } from './examTypes'
import { type Next, type Question, questionFor } from './sectionQuestion'

/** Opens an exam that is a section of a course or subject. An attempt begins only on the member's word. */
export async function enterSectionExam(
  context: Context<ExamState>,
  request: ExamEntryRequest,
): Promise<void> {
  const { id, sectionId } = request
  const isLatest = latest('exam entry')
  const isHere = staying()
  let exam: ExamUserRecord
  try {
    exam = await masked(context, () => context.dispatch('getExamBasicAction', id))
    await loadTexts().catch(() => Promise.reject(new HttpFailure(0)))
  } catch (failure) {
    return sayFailure(failure)
  }
  if (!isLatest() || !isHere()) return undefined
  const question = questionFor(exam)
  const answer = question ? await messageBox(withNotes(exam, question.box, sectionId)) : 'confirm'
  const next = question ? nextOf(question, answer) : 'paper'
  if (next === 'paper') return context.dispatch('before_exam', request)
  if (next !== 'result') return undefined
  return context.dispatch('answerExamBox', { exam, id, code: 7, answer: 'confirm' })
}

const nextOf = (question: Question, answer: BoxAnswer): Next | undefined =>
  answer === 'closed' ? undefined : question[answer]
