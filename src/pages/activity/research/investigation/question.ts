import { type Said, placesBefore, saidBy, stillOffered } from '@/components/question/stillOffered'
import { texts } from '@/i18n'
import type { PaperQuestion, ResearchOption, ResearchRow } from '@/store/activity/researchTypes'

export const questionType = { single: 1, multiple: 2, text: 5, matrix: 9 } as const

export interface MatrixRow extends ResearchRow {
  /** The `name` of the chosen option. */
  choose: string
  /** Its options are shown. */
  showTab: boolean
}

/** What a member has made of one question. */
export interface Given extends Said {
  /** An option's `name`, a list of them in the order of the ticks, or a text. */
  answer: string | string[]
  remark: string
  /** The chosen option of each row of a matrix. */
  chooses: string[]
}

export interface Question extends Omit<PaperQuestion, 'answer' | 'subs' | 'remark'> {
  /** Its position, which is also its page where each has one. */
  tabId: number
  questionAttrs: ResearchOption[]
  answer: Given['answer']
  remark: string
  subs: MatrixRow[]
}

export const isChoice = ({ type }: Pick<Question, 'type'>): boolean =>
  type === questionType.single || type === questionType.multiple

/** `before` is what the member had answered when the screen was last open. */
export function questionOf(question: PaperQuestion, tabId: number, before?: Given): Question {
  const { type, subs, answer, remark } = question
  const questionAttrs = question.questionAttrs ?? []
  const rows = (subs ?? []).map(({ content }) => content)
  const places = placesBefore(before?.rows ?? rows, rows)
  return {
    ...question,
    tabId,
    questionAttrs,
    answer:
      (isChoice(question)
        ? stillOffered(before?.answer, questionAttrs, before?.options)
        : before?.answer) ?? (type === questionType.multiple ? namesIn(answer) : (answer ?? '')),
    remark: before?.remark ?? remark ?? '',
    subs: (subs ?? []).map((row, place) => ({
      ...row,
      choose:
        stillOffered(before?.chooses[places[place]!], row.questionAttrs, before?.options) ??
        chosenIn(row),
      showTab: place === 0,
    })),
  }
}

const namesIn = (answer: string | null | undefined) => (answer ? answer.split(',') : [])

/** A record marks the option itself, or names it in its row. */
const chosenIn = ({ choose, questionAttrs }: ResearchRow): string =>
  choose ?? questionAttrs.find(({ name, answer }) => answer && answer === name)?.name ?? ''

export const givenOf = (question: Question): Given => ({
  answer: question.answer,
  remark: question.remark,
  chooses: question.subs.map(({ choose }) => choose),
  ...saidBy(question),
})

/** As the back end takes it. */
export const wireOf = (question: Question, isTran: boolean) => {
  const { answer, remark, chooses } = givenOf(question)
  return {
    questionId: question.id,
    answer: [answer].flat().join(),
    // Who complained and took it back may complain again: until then the words are nobody's business.
    remark: hasRemark(question, isTran) ? remark : '',
    subs: chooses,
  }
}

export const isTicked = ({ answer }: Question, { name }: ResearchOption): boolean =>
  [answer].flat().includes(name)

export function isAnswered({ type, answer, subs }: Question): boolean {
  if (type === questionType.matrix) return subs.every(({ choose }) => choose !== '')
  return typeof answer === 'string' ? answer.trim() !== '' : answer.length > 0
}

/** Anything at all, also a remark or a single row of a matrix. */
export const isBegun = (question: Question): boolean =>
  Boolean([question.answer].flat().join('').trim() || question.remark.trim()) ||
  question.subs.some(({ choose }) => choose !== '')

/** Surveys of the classes mark their choices as required, whatever else is said of them. */
export const isRequired = (question: Question, isTran: boolean): boolean =>
  Boolean(question.required) || (isTran && isChoice(question))

/** Options without a text stand for the steps of satisfaction. */
export function optionText({ name, value }: ResearchOption): string {
  const steps: Record<string, string> = texts.activityStrings.res.researchTranRadioMap
  return value || (steps[name] ?? '')
}

const MILDEST_COMPLAINT = 3

const isComplaint = ({ type, questionAttrs, answer }: Question): boolean =>
  type === questionType.single &&
  questionAttrs.every(({ value }) => !value) &&
  Number(answer) >= MILDEST_COMPLAINT

/** The member may add words to the choice, or has to say why they complain. */
export const hasRemark = (question: Question, isTran: boolean): boolean =>
  isChoice(question) && (Boolean(question.isRemark) || (isTran && isComplaint(question)))

export function limitText({ min, max }: Question): string {
  const { minTips, maxTips } = texts.activityStrings.res
  const limits = [min && minTips.replace('{0}', `${min}`), max && maxTips.replace('{0}', `${max}`)]
  return limits.filter(Boolean).join('，')
}

/** Why a questionnaire can't be handed in with this question as it stands. */
export function mistakeOf(question: Question, isTran: boolean): string | undefined {
  const { researchRequired, maxChoiseTips, inputE } = texts.activityStrings.res
  const { answer, min, questionAttrs, remark } = question
  if (!isAnswered(question)) {
    return isRequired(question, isTran) ? researchRequired : undefined
  }
  if (Array.isArray(answer) && answer.length < (min ?? 0)) return maxChoiseTips
  if (!isTran || !isComplaint(question) || remark.trim()) return undefined
  const chosen = questionAttrs.find((option) => isTicked(question, option))!
  return inputE.replace('{0}', optionText(chosen))
}
