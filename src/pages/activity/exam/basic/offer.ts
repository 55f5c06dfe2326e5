import { texts } from '@/i18n'
import { handelExam } from '@/store/activity/examBoxes'
import {
  canBegin,
  canGoOn,
  canSignUp,
  canWithdraw,
  examHelp,
  hasAttemptsLeft,
  waitsForMarks,
} from '@/store/activity/examHelp'
import type { ExamUserRecord } from '@/store/activity/examTypes'

/** What an exam's own screen tells the member, and what its two buttons do. */
export interface Offer {
  code: number
  noteText: string
  /** Takes or continues a paper; empty where that isn't possible. */
  cancel: string
  /** Signs up, withdraws, begins or shows a result. */
  confirm: string
}

const NOTHING = { cancel: '', confirm: '' }

export function offerOf(exam: ExamUserRecord): Offer {
  const { forPC, examCheckPass, keepExam, reExam, startExam } = texts.activityStrings.exam
  const { code, box } = handelExam(exam, false)
  if (exam.clientType === 1) return { code, noteText: forPC, ...NOTHING }

  const noteText = box.message || noteFor(exam, code)
  if (canBegin(code)) return { code, noteText, cancel: '', confirm: startExam }
  // The buttons of these only close the box.
  const isClosed = code === 24 && !examHelp.canShowViewDetailButton(exam)
  const showsResult = examHelp.isExamDetail(code) && code !== 16 && !isClosed
  const leadsOn = canSignUp(code) || canWithdraw(code) || showsResult
  const confirm = (leadsOn && box.confirm) || ''
  if (canGoOn(code)) return { code, noteText, cancel: keepExam, confirm }
  if (!examHelp.isReExam(code)) return { code, noteText, cancel: '', confirm }
  return examHelp.isNotAllowRepeat(exam, code)
    ? { code, noteText: examCheckPass, cancel: '', confirm }
    : { code, noteText, cancel: reExam, confirm }
}

function noteFor(exam: ExamUserRecord, code: number): string {
  const { exam: own, examPrompt } = texts.activityStrings
  if (waitsForMarks(exam)) return examPrompt.msg1
  if (code === 6 || code === 23) return own.msg23
  if ((code !== 7 && code !== 24) || hasAttemptsLeft(exam)) return ''
  if (examHelp.canShowViewDetailButton(exam)) return examPrompt.msg2
  // Former attempts can't be looked at.
  return exam.paperViewRule === 2 ? own.msg108 : own.msg8
}
