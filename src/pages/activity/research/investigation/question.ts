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
export interface Given {
  /** An option's `name`, a list of them in the order of the ticks, or a text. */
  answer: string | string[]
  remark: string
  /** The chosen option of each row of a matrix. */
  chooses: string[]
  /** What the rows and options said then: organisers may take some away, and the others move up. */
  rows?: string[]
  options?: Pick<ResearchOption, 'name' | 'value'>[]
}

export interface Question extends Omit<PaperQuestion, 'answer' | 'subs' | 'remark'> {
  /** Its position, which is also its page where each has one. */
  tabId: number
  questionAttrs: ResearchOption[]
  answer: Given['answer']
  remark: string
  subs: MatrixRow[]
}

/** `before` is what the member had answered when the screen was last open. */
export function questionOf(question: PaperQuestion, tabId: number, before?: Given): Question {
  const { type, subs, answer, remark } = question
  const questionAttrs = question.questionAttrs ?? []
  const isChoice = type === questionType.single || type === questionType.multiple
  const rows = (subs ?? []).map(({ content }) => content)
  const places = placesBefore(before?.rows ?? rows, rows)
  return {
    ...question,
    tabId,
    questionAttrs,
    answer:
      (isChoice ? stillOffered(before?.answer, questionAttrs, before) : before?.answer) ??
      (type === questionType.multiple ? namesIn(answer) : (answer ?? '')),
    remark: before?.remark ?? remark ?? '',
    subs: (subs ?? []).map((row, place) => ({
      ...row,
      choose:
        stillOffered(before?.chooses[places[place]!], row.questionAttrs, before) ?? chosenIn(row),
      showTab: place === 0,
    })),
  }
}

/** Where each of these texts stood before; -1 for a new one. */
function placesBefore(before: string[], now: string[]): number[] {
  // Where a text stands twice, their order tells them apart.
  const keysOf = (all: string[]) =>
    all.map((text, place) => `${all.slice(0, place).filter((one) => one === text).length} ${text}`)
  const [known, keys] = [keysOf(before), keysOf(now)]
  const isMended = (place: number) => before.length === now.length && !keys.includes(known[place]!)
  return keys.map((key, place) => {
    const found = known.indexOf(key)
    return found < 0 && isMended(place) ? place : found
  })
}

/** The organisers may have taken options away since, and the back end refuses those. */
function stillOffered<T extends Given['answer']>(
  chosen: T | undefined,
  options: ResearchOption[],
  { options: known = options }: Partial<Given> = {},
): T | undefined {
  const textsOf = (all: typeof known) => all.map(({ value }) => value ?? '')
  const places = placesBefore(textsOf(known), textsOf(options))
  function nowCalled(one: string): string | undefined {
    const place = known.findIndex(({ name }) => name === one)
    return place < 0 ? undefined : options[places.indexOf(place)]?.name
  }
  if (Array.isArray(chosen)) return chosen.flatMap((one) => nowCalled(one) ?? []) as string[] as T
  return chosen === undefined ? chosen : ((nowCalled(chosen) ?? '') as T)
}

const namesIn = (answer: string | null | undefined) => (answer ? answer.split(',') : [])

/** A record marks the option itself, or names it in its row. */
const chosenIn = ({ choose, questionAttrs }: ResearchRow): string =>
  choose ?? questionAttrs.find(({ name, answer }) => answer && answer === name)?.name ?? ''

export const givenOf = ({ answer, remark, subs, questionAttrs }: Question): Given => ({
  answer,
  remark,
  chooses: subs.map(({ choose }) => choose),
  rows: subs.map(({ content }) => content),
  options: (subs[0]?.questionAttrs ?? questionAttrs).map(({ name, value }) => ({ name, value })),
})

/** As the back end takes it. */
export const wireOf = (question: Question) => {
  const { answer, remark, chooses } = givenOf(question)
  return { questionId: question.id, answer: [answer].flat().join(), remark, subs: chooses }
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
export const isRequired = ({ type, required }: Question, isTran: boolean): boolean =>
  Boolean(required) || (isTran && (type === questionType.single || type === questionType.multiple))

/** Options without a text stand for the steps of satisfaction. */
export function optionText({ name, value }: ResearchOption): string {
  const steps: Record<string, string> = texts.activityStrings.res.researchTranRadioMap
  return value || (steps[name] ?? '')
}

const MILDEST_COMPLAINT = 3

export const isComplaint = ({ type, questionAttrs, answer }: Question): boolean =>
  type === questionType.single &&
  questionAttrs.every(({ value }) => !value) &&
  Number(answer) >= MILDEST_COMPLAINT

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
