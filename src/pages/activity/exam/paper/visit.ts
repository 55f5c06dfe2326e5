import { examHelp } from '@/store/activity/examHelp'
import { getExamBasicAction } from '@/store/activity/examPaperActions'
import { visitOf } from '@/store/activity/examVisit'
import { upToDate } from '@/store/activity/ownExam'
import { CROWD_LIMIT } from '@/store/patience'
import type { Id } from '@/store/records'

/*
 * Opening a paper begins an attempt where none is running. A step back or a reload must not: what was open
 * in that step of the history may have been handed in meanwhile, from here or elsewhere.
 */

/** The present step of the history has shown a paper of this exam. */
export function noteVisit(examId: Id): void {
  window.history.replaceState({ ...window.history.state, ...visitOf(examId) }, '')
}

/** Rejects when the back end can't say. */
export async function wasHandedIn(examId: Id): Promise<boolean> {
  if (window.history.state?.paperOf !== visitOf(examId).paperOf) return false
  const exam = upToDate(examId, await getExamBasicAction(undefined, examId, CROWD_LIMIT))
  const { submitTime } = exam.examRecord ?? {}
  return examHelp.currentRecordOver(exam) || examHelp.isReset(exam) || Boolean(submitTime)
}

/** A server that needs so long for a hand-in has those of others to take before it shows results. In ms. */
const CROWDED = 10_000
const LONGEST = 120_000

interface News {
  words: string
  /** As `useAskingAgain` takes them; with a first one the result isn't to be asked for before. */
  pauses: { first?: number; longest?: number }
}
let news: News = { words: '', pauses: {} }

/**
 * The next paper is the result of one that the learner is just told of: `words` say what became of it. `taken`: how
 * long the server needed for it.
 */
export function noteNews(words: string, taken = 0): void {
  const isCrowded = taken >= CROWDED
  news = { words, pauses: isCrowded ? { first: Math.min(taken, LONGEST), longest: LONGEST } : {} }
}

/** Where such a result can't be shown yet, its refusal would pass for that of the hand-in. */
export function takeNews(): News {
  const latest = news
  news = { words: '', pauses: {} }
  return latest
}
