import { elapsedOf } from '@/commons/format/duration'
import { optionLetter } from '@/components/question/optionLetter'
import type {
  PaperQuestion,
  PracticeOption,
  PracticeResult,
} from '@/store/activity/practiceActions'
import { listOf } from '@/store/records'

/** What a member has done with a question. */
export interface Attempt {
  /** Names of the chosen options. */
  choose: string[]
  isConfirm: boolean
  /** Nothing where it is as the back end has it. */
  isFavorite: boolean | null
}

export interface PracticeQuestion extends PaperQuestion, Attempt {
  isFavorite: boolean
  /** Present once the question is judged. */
  isWrong?: boolean
  isCorrect: boolean
  /** What is sent for it; empty while it is unanswered. */
  answer: string
  myAnswerItem: string
  correctItem: string
}

const SINGLE = [0, 3]
const MULTIPLE = 1

export const isMultiple = ({ type }: PaperQuestion): boolean => type === MULTIPLE

/** Kinds that this client can't draw are passed by, and count as unanswered. */
export const isAnswerable = ({ type, questionAttrCopys }: PaperQuestion): boolean =>
  [...SINGLE, MULTIPLE].includes(type) && questionAttrCopys?.length > 0

/** Some back ends mark the right ones by type 0, as those of exams. */
const isRight = ({ isRight: mark, type }: PracticeOption) =>
  mark === undefined || mark === null ? String(type) === '0' : mark === 1

const letters = (question: PaperQuestion, stands: (option: PracticeOption) => boolean) =>
  question.questionAttrCopys
    .map((option, position) => (stands(option) ? optionLetter(position) : ''))
    .join('')

const TRUE_FALSE = 3

/** Some back ends send only the right one of "true" and "false", as in exams. */
function optionsOf({ type, questionAttrCopys }: PaperQuestion): PracticeOption[] {
  const options = listOf(questionAttrCopys)
  const [right] = options
  if (type !== TRUE_FALSE || !right || options.length > 1) return options
  return ['1', '0'].map((value) => {
    return { id: value, name: value, value, isRight: Number(value === String(right.value)) }
  })
}

export function practiceQuestion(asked: PaperQuestion, before?: Attempt): PracticeQuestion {
  const question: PracticeQuestion = {
    ...asked,
    questionAttrCopys: optionsOf(asked),
    choose: before?.choose ?? [],
    isConfirm: false,
    isFavorite: before?.isFavorite ?? Boolean(asked.isFavorite),
    isCorrect: false,
    answer: '',
    myAnswerItem: '',
    correctItem: '',
  }
  // Of an earlier judgement.
  delete question.isWrong
  if (before?.isConfirm) judge(question)
  return question
}

export const isChosen = ({ choose }: Attempt, { name }: PracticeOption): boolean =>
  choose.includes(String(name))

export function choose(question: PracticeQuestion, option: PracticeOption): void {
  const name = String(option.name)
  if (!isMultiple(question)) question.choose = [name]
  else if (isChosen(question, option))
    question.choose = question.choose.filter((one) => one !== name)
  else question.choose = [...question.choose, name]
}

/**
 * Closes a question and says how it went; one without an answer only shows the right one. Both answers
 * are written in the order of the rows, whatever the order of ticking.
 */
export function judge(question: PracticeQuestion): void {
  const chosen = question.questionAttrCopys.filter((option) => isChosen(question, option))
  question.isConfirm = true
  question.answer = chosen.map(({ name }) => name).join(',')
  question.myAnswerItem = letters(question, (option) => isChosen(question, option))
  question.correctItem = letters(question, isRight)
  if (!chosen.length) return
  question.isCorrect = question.myAnswerItem === question.correctItem
  question.isWrong = !question.isCorrect
}

/** A wrong answer puts a question into the wrong-question set; a right one takes it out of a repetition. */
export function confirm(question: PracticeQuestion, isFromWrong: boolean): void {
  judge(question)
  if (question.isWrong) question.isFavorite = true
  else if (question.isCorrect && isFromWrong) question.isFavorite = false
}

/** How an option of a judged question stands out. One both chosen and right only stays chosen. */
export function optionState(
  question: PracticeQuestion,
  option: PracticeOption,
): 'right' | 'wrong' | undefined {
  if (!question.isConfirm) return undefined
  if (isRight(option)) return isChosen(question, option) ? undefined : 'right'
  return isChosen(question, option) ? 'wrong' : undefined
}

export const counts = (questions: PracticeQuestion[]) => ({
  correctNum: questions.filter((one) => one.isCorrect).length,
  wrongNum: questions.filter((one) => one.isWrong).length,
  unAnswerNum: questions.filter((one) => !one.answer).length,
})

/**
 * Which of several tries a report is about: the first that arrived counts, and only the figures tell which that
 * was. The last one comes first.
 */
export function countedTry(
  report: Partial<PracticeResult>,
  tries: PracticeQuestion[][],
): PracticeQuestion[] {
  const isMeant = (questions: PracticeQuestion[]) => {
    const { correctNum, wrongNum, unAnswerNum } = counts(questions)
    const own = [correctNum, wrongNum, unAnswerNum]
    const told = [report.correctNum, report.wrongNum, report.unAnswerNum]
    return own.every((count, place) => Number(told[place] ?? count) === count)
  }
  return tries.find(isMeant) ?? tries[0]!
}

/** The report; what the back end leaves out of it, this device knows itself. */
export function reportOf(
  reply: Partial<PracticeResult>,
  questions: PracticeQuestion[],
  seconds: number,
): PracticeResult {
  const own = {
    uId: 0,
    totalNum: questions.length,
    ...counts(questions),
    ...elapsedOf(seconds),
  }
  const told = Object.entries(reply).filter(([, value]) => value !== null && value !== '')
  return { ...own, ...Object.fromEntries(told) }
}
