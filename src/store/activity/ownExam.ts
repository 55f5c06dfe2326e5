import { noteFinished } from '../own/finished'
import { FOR_GOOD, createOwnDeeds } from '../own/ownDeeds'
import type { Id } from '../records'
import { examHelp } from './examHelp'
import type { ExamUserRecord } from './examTypes'

/* An exam as the member has just left it: an older record would offer a second attempt. */

const OPEN = 'open '
const OVER = 'over '
/** The id of the latest attempt behind its state. */
const attempts = createOwnDeeds<{ attempt: string }>('attempt', FOR_GOOD)
const signUps = createOwnDeeds<{ id: Id; status: number }>('exam sign-up')

/** The server has handed out its paper: it runs, whatever was known of it. */
export const noteBegun = (examId: Id, id: Id): void => attempts.note(examId, { attempt: OPEN + id })

export function noteHandedIn(examId: Id, id: Id): void {
  // It ran until now, whether an answer has told so or not.
  attempts.laid(examId, { attempt: OPEN + id })
  attempts.note(examId, { attempt: OVER + id })
  noteFinished(examId)
}

/** The attempt that was handed in here, as long as answers may not know of it. */
export function handedIn(examId: Id): Id | undefined {
  const { attempt } = attempts.of(examId) ?? {}
  return attempt?.startsWith(OVER) ? attempt.slice(OVER.length) : undefined
}

/** Its result tells so, too. */
export const hearResult = (examId: Id, id: Id): unknown =>
  attempts.laid(examId, { attempt: OVER + id })

export const noteSignUp = signUps.note
const WITHDRAWN = 4
export const noteWithdrawal = (examId: Id): void => signUps.note(examId, { status: WITHDRAWN })

const RUNNING = 2
const PROCESSED = 3

/** The record with what was done since. Whoever looks whether that has arrived goes without. */
export function upToDate(examId: Id, exam: ExamUserRecord): ExamUserRecord {
  const { id = '', submitTime } = exam.examRecord ?? {}
  const isOver = Boolean(submitTime) || examHelp.currentRecordOver(exam) || examHelp.isReset(exam)
  const told = { attempt: (isOver ? OVER : OPEN) + id }
  const { attempt } = attempts.laid(examId, told)
  const signUp = signUps.laid(examId, exam.signUp ?? {})
  // Of the attempt that runs, only its end is news.
  if ([told.attempt, OPEN + id].includes(attempt)) return { ...exam, signUp }
  const at = Date.now()
  const standing = attempt.startsWith(OVER)
    ? { submitTime: at, status: PROCESSED }
    : { startTime: at, submitTime: null, status: RUNNING, isReset: 0 }
  const examRecord = { ...exam.examRecord, ...standing, id: attempt.replace(/^\w+ /, '') }
  return { ...exam, signUp, examRecord }
}
