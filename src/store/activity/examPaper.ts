import { fromWire } from './answers/codec'
import type {
  AnswerState,
  ExamPaperReply,
  ExamQuestionType,
  OrderContent,
  PaperQuestion,
  PaperTypeLists,
  QuestionOption,
  QuestionOrder,
  QuestionTitleMap,
  ServerQuestion,
} from './examTypes'

/** The order of question types on every paper, also on one with questions in random order. */
export const TYPES = [1, 2, 3, 8, 4, 5, 6] as const satisfies ExamQuestionType[]

/** All questions in the order of their numbers. */
export const questionsOf = (lists: PaperTypeLists): PaperQuestion[] =>
  TYPES.flatMap((type) => lists[`type${type}`] ?? [])

export interface LoadedPaper {
  lists: PaperTypeLists
  titles: QuestionTitleMap
}

/** The server's questions as the screens draw them: by type, numbered, in the order of this attempt. */
export function toPaper({ examRecord, paper }: ExamPaperReply): LoadedPaper {
  const order = examRecord.orderContent
    ? (JSON.parse(examRecord.orderContent) as OrderContent)
    : undefined
  const questions = inOrder(
    paper.questions.map((question) => toQuestion(question, order && entryOf(order, question))),
  )
  const lists: PaperTypeLists = {}
  const titles: QuestionTitleMap = {}
  let keyIndex = 0
  for (const type of TYPES) {
    const list = questions.filter((question) => question.type === type)
    if (!list.length) continue
    for (const question of list) question.keyIndex = keyIndex += 1
    lists[`type${type}`] = list
    titles[type] = { score: list.reduce((sum, { score }) => sum + score, 0) }
  }
  return { lists, titles }
}

const entryOf = (order: OrderContent, { id }: ServerQuestion): Partial<QuestionOrder> =>
  order.find(({ questionId }) => String(questionId) === String(id)) ?? {}

/** `stored` is the question's random order in this attempt; without one the options' names count. */
function toQuestion(question: ServerQuestion, stored?: Partial<QuestionOrder>): PaperQuestion {
  const { id, type, score, content, parsing, parentId, subs } = question
  const result: PaperQuestion = {
    id,
    type,
    score: Number(score) || 0,
    content,
    parsing,
    parentId: parentId ?? undefined,
    order: stored ? stored.order : question.order,
    answerRecord: toAnswerState(question),
    questionAttrCopys: toOptions(question, stored),
  }
  if (type !== 6 || !subs?.length) return result
  const ordered = subs.map((sub) =>
    toQuestion(sub, stored && entryOf(stored.subsOrder ?? [], sub)),
  )
  result.subs = (stored ? inOrder(ordered) : ordered).sort((a, b) => a.type - b.type)
  result.noRead = subs.some(
    ({ type, answerRecord }) => type === 5 && answerRecord && !answerRecord.score,
  )
  return result
}

function toOptions(
  { questionAttrCopys }: ServerQuestion,
  stored?: Partial<QuestionOrder>,
): QuestionOption[] {
  const places = new Map(stored?.attrOrder?.map(({ attrId, order }) => [String(attrId), order]))
  const options = (questionAttrCopys ?? []).map((option) => {
    const name = Math.trunc(Number(option.name)) || 0
    return {
      id: option.id ?? '',
      name,
      type: String(option.type ?? ''),
      value: option.value ?? '',
      order: stored ? (places.get(String(option.id)) ?? Number.NaN) : name,
    }
  })
  const sorted = inOrder(options)
  // An option that the stored order forgot still needs a letter of its own.
  for (const [place, option] of sorted.entries()) {
    if (Number.isNaN(option.order)) option.order = place
  }
  return sorted
}

/** Those without an order come last. */
function inOrder<T extends { order?: number | null | undefined }>(items: T[]): T[] {
  const place = ({ order }: T) =>
    order === null || order === undefined || Number.isNaN(order) ? Infinity : order
  return items.toSorted((a, b) => (place(a) === place(b) ? 0 : place(a) - place(b)))
}

function toAnswerState({ type, answerRecord }: ServerQuestion): AnswerState {
  const answer = fromWire(type, answerRecord?.answer)
  if (!answerRecord) {
    return { answer, markpaper: '', id: '', isCheck: false, isRight: '', score: '' }
  }
  return {
    answer,
    markpaper: String(answerRecord.markpaper ?? ''),
    id: answerRecord.id ?? '',
    isCheck: Boolean(answerRecord.isCheck),
    isRight: answerRecord.isRight ?? null,
    score: answerRecord.score ?? null,
  }
}
