import { type MessageBox, messageBox } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import type { Id } from '../records'
import { canGoOn, examHelp, waitsForMarks } from './examHelp'
import type { ExamUserRecord } from './examTypes'

type ExamTexts = typeof texts.activityStrings.exam
type Label = {
  [K in keyof ExamTexts]: ExamTexts[K] extends string ? K : never
}[keyof ExamTexts]

/** The buttons of each status; an empty cancel button has the usual text. */
const buttons: Record<number, { cancel?: Label | ''; confirm?: Label }> = {
  1: { cancel: '', confirm: 'examApply' },
  2: { cancel: 'gotit', confirm: 'cancelExamApply' },
  3: { cancel: 'gotit', confirm: 'cancelExamApply' },
  4: { confirm: 'yesBtn' },
  5: { confirm: 'yesBtn' },
  6: { cancel: 'reExam', confirm: 'vinfo' },
  7: { cancel: '', confirm: 'vinfo' },
  8: { confirm: 'yesBtn' },
  9: { cancel: '', confirm: 'vinfo' },
  10: { confirm: 'yesBtn' },
  11: { confirm: 'yesBtn' },
  12: { confirm: 'yesBtn' },
  13: { confirm: 'yesBtn' },
  14: { cancel: 'keepExam', confirm: 'gotit' },
  15: { confirm: 'yesBtn' },
  16: { cancel: 'reExam', confirm: 'gotit' },
  17: { confirm: 'yesBtn' },
  18: { cancel: 'reExam', confirm: 'gotit' },
  19: { cancel: '', confirm: 'vinfo' },
  20: { cancel: 'reExam', confirm: 'gotit' },
  21: { confirm: 'yesBtn' },
  22: { confirm: 'yesBtn' },
  23: { cancel: 'reExam', confirm: 'vinfo' },
  24: { cancel: '', confirm: 'vinfo' },
  25: { cancel: 'keepExam', confirm: 'gotit' },
  26: { cancel: '', confirm: 'vinfo' },
  30: { cancel: '', confirm: 'cancelExamApply' },
  32: { cancel: 'reExam', confirm: 'gotit' },
  33: { cancel: 'reExam', confirm: 'vinfo' },
}

/** These have no text of their own. */
const borrowed: Record<number, Label> = { 11: 'msg13', 23: 'msg6', 25: 'msg14' }

/** What the member is told and offered in the present status of an exam. */
export function handelExam(
  exam: ExamUserRecord,
  fromMyExams: boolean,
): { code: number; box: MessageBox } {
  const code = examHelp.getUserStatusOfExam(exam, fromMyExams)
  console.log('exam status: ', code)
  const { cancel, confirm } = buttons[code] ?? {}
  const own = texts.activityStrings.exam
  const box: MessageBox = { message: messageOf(exam, code) }
  if (confirm) box.confirm = own[confirm]
  if (cancel !== undefined) box.cancel = own[cancel || 'cancel']
  if (canGoOn(code)) box.main = 'cancel'
  if (code === 26 && !examHelp.canShowViewDetailButton(exam)) box.confirm = false
  return { code, box }
}

function messageOf(exam: ExamUserRecord, code: number): string {
  const own = texts.activityStrings.exam
  if (code === 8 || code === 20) {
    if (examHelp.checkExamScoresCanViewDetial(exam)) {
      return waitsForMarks(exam) ? own.msg120 : own.msg108
    }
    if (exam.paperViewRule === 2 && examHelp.canShowViewDetailButton(exam)) return ''
  }
  return own[borrowed[code] ?? (`msg${code}` as Label)] ?? ''
}

/** Before another attempt, which can't be taken back. */
function retakeQuestion(exam: ExamUserRecord): string {
  const { exam: own, examPrompt } = texts.activityStrings
  if (examHelp.isReset(exam)) return own.msg18
  const hasSeenFailure = examHelp.canShowViewDetailButton(exam) && !examHelp.checkExamScores(exam)
  return hasSeenFailure && exam.examRecord?.status === 7 ? examPrompt.msg4 : examPrompt.msg3
}

/** Whether the member wants another attempt indeed. */
export async function isSureToRetake(exam: ExamUserRecord): Promise<boolean> {
  const { reExam: confirm, cancel } = texts.activityStrings.exam
  return (
    (await messageBox(withNotes({}, { message: retakeQuestion(exam), confirm, cancel }))) ===
    'confirm'
  )
}

/** What the buttons of a status do whose box has no words of its own. */
export function wordsFor(exam: ExamUserRecord, code: number): string {
  const { subject } = texts.activityStrings.exam
  if (canGoOn(code)) return subject.msg10.replace('{0}', String(exam.duration ?? ''))
  if (examHelp.isReExam(code)) return retakeQuestion(exam)
  return examHelp.isExamDetail(code) ? subject.msg2 : ''
}

/**
 * Beneath the notes that the organisers wrote, and with the way to earlier attempts. `sectionId`: of a course,
 * where the exam is taken for one.
 */
export function withNotes(exam: ExamUserRecord, box: MessageBox, sectionId?: Id): MessageBox {
  const { id, name, examNotes } = exam
  const titled: MessageBox = { ...box, title: texts.activityStrings.exam.notes }
  if (id && examHelp.hasExamed(exam)) {
    const open = () => rootVm.$store.commit('SHOW_ATTEMPTS', { id, name, sectionId })
    titled.more = { text: texts.engagementStrings.exam.seeRecords, open }
  }
  // A box without a word would be empty.
  if (!examNotes) return { ...titled, message: box.message || (name ?? '') }
  return { ...titled, notes: examNotes }
}
