import { optionLetter } from '@/components/question/optionLetter'
import { texts } from '@/i18n'
import type { PaperQuestion, QuestionOption } from '@/store/activity/examTypes'

const letters = (options: QuestionOption[]) =>
  options.map(({ order }) => optionLetter(order)).join('')

/** The right answer as markup: letters, a word, or the reference texts. */
export function standardAnswers({ type, questionAttrCopys: options }: PaperQuestion): string[] {
  if (type === 3) return [texts.activityStrings.exam.check[Number(options[0]?.value)] ?? '']
  if (type === 8) return inRightOrder(options).map(letters)
  if (type < 3) return [letters(options.filter((option) => option.type === '0'))]
  return options.map(({ value }) => value)
}

/** The type of an item to be sorted is its place in the right order. Where it isn't, nobody can tell the order. */
function inRightOrder(options: QuestionOption[]): QuestionOption[][] {
  const isTold = new Set(options.map(({ type }) => type)).size === options.length
  const sorted = options.toSorted((one, other) => Number(one.type) - Number(other.type))
  return isTold ? [sorted] : []
}
