import { pause } from '@/commons/keeping/pauses'
import { mayBeBehind, noteBehind } from '@/commons/network/copies'
import { noteChange } from '@/commons/screen/visits'
import { noteFinished } from '../finished'
import { type Id, sameId } from '../records'
import { examHelp } from './examHelp'
import type { ExamUserRecord } from './examTypes'

/** What this tab has changed last at an exam. A reload forgets nothing of it. */
interface Change {
  examId: Id
  at: number
  /** The attempt that was begun. */
  begun?: Id
  /** The attempt that was handed in. */
  handedIn?: Id
  isSignedUp?: boolean
}

const KEY = 'own-exam-change'
const PAUSE = 1000
const REJECTED = 3

export function noteExamChange(change: Omit<Change, 'at'>): void {
  noteChange()
  if (change.handedIn) noteFinished(change.examId)
  try {
    sessionStorage.setItem(KEY, JSON.stringify({ ...change, at: Date.now() }))
  } catch {
    // Full storage must not make a failure of what was taken.
  }
}

export const isSignedUp = (exam: ExamUserRecord): boolean =>
  !examHelp.needSignUp(exam) && exam.signUp?.status !== REJECTED

function isKnownTo(exam: ExamUserRecord, change: Change): boolean {
  const { begun, handedIn } = change
  const { id, submitTime, isReset } = exam.examRecord ?? {}
  if (begun) return sameId(id, begun)
  if (!handedIn) return isSignedUp(exam) === change.isSignedUp
  if (!id) return !examHelp.isFirstTimeToExam(exam)
  const isOver = Boolean(submitTime) || examHelp.currentRecordOver(exam) || isReset === 1
  return isOver || !sameId(id, handedIn)
}

/** What was changed here at the exam so lately that an answer may be older. */
function newestChange(examId: Id): Change | undefined {
  const change = JSON.parse(sessionStorage.getItem(KEY) ?? 'null') as Change | null
  return change && sameId(change.examId, examId) && mayBeBehind(change.at) ? change : undefined
}

/** The attempt at the exam that was handed in so lately that another result may be older. */
export const justHandedIn = (examId: Id): Id | undefined => newestChange(examId)?.handedIn

/** The member's record of an exam, asked for again while it may be older than what was changed here. */
export async function upToDate(
  examId: Id,
  ask: () => Promise<ExamUserRecord>,
): Promise<ExamUserRecord> {
  let wasOld = false
  for (;;) {
    const exam = await ask()
    const change = newestChange(examId)
    if (!change) return exam
    if (isKnownTo(exam, change)) {
      if (wasOld) noteBehind()
      return exam
    }
    wasOld = true
    await pause(PAUSE)
  }
}
