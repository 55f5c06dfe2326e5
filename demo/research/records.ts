/*
 * Finds, opens, checks and submits the answer records kept in `state.research.records`. A member
 * has one record for each combination of questionnaire, business and lecturer, opened on first use
 * and marked as submitted later. `submit` itself checks nothing, so `checkSubmission` has to pass
 * for every paper before it is called. With that order a bad paper among several leaves none of
 * them stored.
 */
import type { MemberAsk } from '../kernel/kernel'
import { Fault, Refusal } from '../kernel/kernel'
import { earn } from '../mall/rules'
import { settle } from '../study/settle'
import { type Questionnaire, classSurvey, questionnaires, statusOf } from './questionnaires'
import { type Question, questionsOf } from './questions'

export interface Answer {
  questionId: string
  /** Text, or the names of the chosen options joined by commas. */
  answer: string
  remark: string
  /** The chosen option of each row of a matrix. */
  subs: string[]
}

export interface AnswerRecord {
  id: string
  memberId: string
  researchId: string
  /** The class, class activity or course; "0" where the questionnaire stands by itself. */
  businessId: string
  lecturerId: string
  /** 1: submitted. */
  status: 0 | 1
  answers: Answer[]
  submitTime: number | null
}

export type Place = Pick<AnswerRecord, 'researchId' | 'businessId' | 'lecturerId'>

const CODES = { closed: 70105, submitted: 30601, evaluated: 30701, missing: 910003 }

/**
 * Looks through the class survey as well, which the common list lacks. A missing id matches
 * nothing and ends in the same 404.
 */
export const find = (id: string | undefined): Questionnaire => {
  const found = [...questionnaires, classSurvey].find((one) => one.id === id)
  if (!found) throw new Refusal(404, 'no such questionnaire', 404)
  return found
}

export const recordOf = ({ state, member }: MemberAsk, place: Place): AnswerRecord | undefined =>
  state.research.records.find(
    (one) =>
      one.memberId === member.id &&
      one.researchId === place.researchId &&
      one.businessId === place.businessId &&
      one.lecturerId === place.lecturerId,
  )

/**
 * Opening twice gives the same record, so a reload doesn't start another. The new id counts the
 * records there are, which keeps ids distinct as long as none is taken out of the list.
 */
export function openRecord(ask: MemberAsk, place: Place): AnswerRecord {
  const known = recordOf(ask, place)
  if (known) return known
  const { records } = ask.state.research
  const record: AnswerRecord = {
    id: `research-record-${records.length + 1}`,
    memberId: ask.member.id,
    ...place,
    status: 0,
    answers: [],
    submitTime: null,
  }
  records.push(record)
  return record
}

function isAnswered(question: Question, answer: Answer | undefined): boolean {
  // `every` is true for a matrix without rows, hence the second test for the answer itself. The
  // first option's name "0" is a text that isn't empty and so counts as chosen.
  if (question.type === 9)
    return question.subs.every((_, place) => Boolean(answer?.subs[place])) && Boolean(answer)
  return Boolean(answer?.answer.trim())
}

function check(questions: Question[], answers: Answer[]): void {
  for (const question of questions) {
    const answer = answers.find(({ questionId }) => questionId === question.id)
    if (question.required && !isAnswered(question, answer))
      throw new Refusal(CODES.missing, `${question.id} has no answer`)
    const known = new Set(question.questionAttrs.map(({ name }) => name))
    // Text and matrix questions have no options here, so nothing is split and commas in a text do
    // no harm.
    const ticked = known.size && answer?.answer ? answer.answer.split(',') : []
    if (ticked.some((name) => !known.has(name)))
      throw new Fault(`${question.id} has no option "${ticked.join()}"`)
    if (ticked.length > (question.max ?? Infinity))
      throw new Fault(`${question.id}: too many options`)
    // An optional question may be left empty in spite of its minimum. With a minimum of 2 and a
    // maximum of 3, "1" fails, "1,4" passes and "0,1,2,3" has failed just above.
    if (ticked.length && ticked.length < (question.min ?? 0))
      throw new Fault(`${question.id}: too few options`)
  }
  if (answers.some(({ questionId }) => !questions.some(({ id }) => id === questionId)))
    throw new Fault('an answer to no question')
}

/** Whether the answers could be taken; throws where not. */
export function checkSubmission(ask: MemberAsk, place: Place, answers: Answer[]): void {
  const research = find(place.researchId)
  // Comes before the test of the time, so a member who has submitted hears that, even after the
  // questionnaire is over.
  if (recordOf(ask, place)?.status === 1)
    throw new Refusal(research.type === 1 ? CODES.evaluated : CODES.submitted)
  if (statusOf(research, ask.now) !== 3) throw new Refusal(CODES.closed)
  check(questionsOf(research.id, research.paper), answers)
}

/** Some questionnaires have a paper for each lecturer: they are handed in, and rewarded, as one. */
export function submit(ask: MemberAsk, ...papers: [Place, Answer[]][]): AnswerRecord[] {
  // `openRecord` returns the stored object and `Object.assign` changes it in place; nothing has to
  // be written back.
  const records = papers.map(([place, answers]) =>
    Object.assign(openRecord(ask, place), { status: 1, answers, submitTime: ask.now } as const),
  )
  // Once for each call, not for each paper: answering for two lecturers earns as much as answering
  // for one.
  earn(ask, 'answer_research')
  settle(ask)
  return records
}
