/*
 * Decides which box, if any, stands between the member and an exam, and where its buttons lead.
 * questionFor sorts out exams that ask nothing, then goes from an attempt under way through the
 * times to a finished attempt, which it leaves to questionAfter. The order of the checks matters,
 * since the first that fits wins. wishFor shows the box and looks up the chosen button in the same
 * Question.
 */
import type { MessageBox } from '@/commons/screen/feedback'
import { dateMinute } from '@/commons/format/time'
import { texts } from '@/i18n'
import { examHelp, isBusy } from './examHelp'
import type { ExamUserRecord } from './examTypes'

export type Next = 'paper' | 'result'

/**
 * A button without a Next leads nowhere: the caller reads undefined for it and stops.
 */
export interface Question {
  box: MessageBox
  confirm?: Next
  cancel?: Next
}

/**
 * Nothing where the entry itself asks, or says why the exam is closed. A class opens its exams by times of its own:
 * there those of the exam close nothing.
 */
export function questionFor(exam: ExamUserRecord, isOfClass = false): Question | undefined {
  if (exam.clientType === 1 || exam.sourceType === 1 || isBusy(exam)) return undefined

  const { subject, yesBtn, comeLater, startExam, keepExam } = texts.activityStrings.exam
  const duration = String(exam.duration ?? '')
  const tell = (message: string): Question => ({ box: { message, confirm: yesBtn } })
  const offer = (message: string, confirm: string): Question => ({
    box: { message: message.replace('{0}', duration), cancel: comeLater, confirm },
    confirm: 'paper',
  })
  // An attempt under way comes before any look at the times, so it is offered even outside them.
  if (examHelp.currentRecordStarting(exam)) return offer(subject.msg10, keepExam)
  const isAfter = examHelp.currentRecordOver(exam)
  if (isOfClass && !isAfter) return offer(subject.msg4, startExam)
  if (examHelp.beforeExam(exam, exam.startTime)) {
    const span = [exam.startTime, exam.endTime].map((time) => dateMinute(time)).join(' - ')
    return tell(subject.msg1.replace('{0}', span))
  }
  // For a class the bare message is dropped: with nothing to repeat or view, the result is
  // undefined and no box shows.
  if (isAfter) return questionAfter(exam, isOfClass ? () => undefined : tell)
  return examHelp.afterExam(exam) ? tell(subject.msg5) : offer(subject.msg4, startExam)
}

function questionAfter(
  exam: ExamUserRecord,
  tell: (message: string) => Question | undefined,
): Question | undefined {
  const { exam: own, examPrompt } = texts.activityStrings
  const { subject, cancel, vinfo, reExam } = own
  const hasPassed = examHelp.checkExamScores(exam)
  const canView = examHelp.canShowViewDetailButton(exam)
  const canRepeat = examHelp.isReExam(examHelp.getUserStatusOfExam(exam))
  // Here confirm shows the result and cancel begins another attempt, so cancel is a real choice
  // and must not be taken for closing the box.
  if (canRepeat && canView) {
    const message = hasPassed ? subject.threePass : subject.msg3
    return { box: { message, cancel: reExam, confirm: vinfo }, cancel: 'paper', confirm: 'result' }
  }
  if (canRepeat) {
    const message = hasPassed ? examPrompt.msg3 : subject.msg3_3
    return { box: { message, cancel, confirm: reExam }, confirm: 'paper' }
  }
  if (canView) return { box: { message: subject.msg2, cancel, confirm: vinfo }, confirm: 'result' }
  return tell(exam.paperViewRule === 2 ? subject.msg3_2 : own.msg8)
}
