import activityAPI from '@/api/activity'
import { http } from '@/commons/network/http'
import { answered } from '../answered'
import { latest } from '../latest'
import { type Id, type Page, listOf } from '../records'
import type { Context } from '../types'

export interface PracticeItem {
  id: Id
  name: string
  /** How many of its questions stand in the member's wrong-question set. */
  errorCount?: number
}

export interface PracticeOption {
  id: Id
  /** What a choice of it stores. */
  name: Id
  /** Its text; "0" or "1" for a true/false question. */
  value: string
  isRight?: number | null
  type?: number | string | null
}

export interface PaperQuestion {
  id: Id
  /** 0 single choice, 1 multiple choice, 3 true/false. */
  type: number
  content: string
  parsing?: string | null
  /** It stands in the member's wrong-question set. */
  isFavorite?: boolean | number
  questionAttrCopys: PracticeOption[]
  answerAnalysis?: {
    answerTimes?: number
    /** One million stands for all. */
    rightRate?: number
    /** Place of the option that misled most members. */
    errorOptional?: number | null
  } | null
}

export interface PracticePaper {
  /** One go at the paper. Handed in twice, it counts once. */
  recordId: Id
  name: string
  questions: PaperQuestion[]
}

export interface PracticeAnswers extends Record<string, unknown> {
  id: Id
  recordId: Id
  seconds: number
  /** JSON: `questionId`, `answer` (names of options, joined by commas) and `isFavorite` of each. */
  answers: string
}

export interface PracticeResult {
  uId: Id
  totalNum: number
  unAnswerNum: number
  correctNum: number
  wrongNum: number
  hour: number
  minute: number
  second: number
}

type Wanted = { page: number; pageSize: number }
const { list, wrongList, enter, errorEnter, submit, submitError } = activityAPI.practice

export const getPracticeList = (_: Context, wanted: Wanted): Promise<Page<PracticeItem>> =>
  answered(http.get(list, wanted))

export const getPracticeWrongList = (_: Context, wanted: Wanted): Promise<Page<PracticeItem>> =>
  answered(http.get(wrongList, wanted))

/** Some servers send the questions alone. */
const paperOf = (reply: PracticePaper | PaperQuestion[]): PracticePaper =>
  Array.isArray(reply)
    ? { recordId: '', name: '', questions: listOf(reply) }
    : { ...reply, questions: listOf(reply.questions) }

/** `from` is the name of the route that leads to the paper: the list of wrong ones gives only those. */
export async function getPracticeEnter(
  { commit }: Context,
  wanted: { id: Id; from?: string },
): Promise<void> {
  const isLatest = latest('practice')
  const address = wanted.from === 'exam-practice-wrong' ? errorEnter : enter
  const paper = await answered(http.get<PracticePaper | PaperQuestion[]>(address, wanted))
  if (isLatest()) commit('SET_PRACTICE_DATA', paperOf(paper))
}

export const practiceSubmit = (
  _: Context,
  answers: PracticeAnswers,
): Promise<Partial<PracticeResult>> => answered(http.post(submit, answers))

export const practiceSubmitError = (
  _: Context,
  answers: PracticeAnswers,
): Promise<Partial<PracticeResult>> => answered(http.post(submitError, answers))
