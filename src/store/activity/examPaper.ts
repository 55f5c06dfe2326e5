/*
 * Turns the server's reply for an exam paper into the lists that the screens draw. `toPaper`
 * converts the questions first, puts them in the attempt's stored order if there is one, and then
 * groups them by type and numbers them. A reading question runs its subs through the same
 * conversion, one level down. The order has to be settled before the grouping, because the numbers
 * follow from it.
 */
import { listOf } from '../records'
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
  ServerOption,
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
  // An empty or missing `orderContent` means that no random order was stored. Text that isn't JSON
  // makes `toPaper` throw.
  const questions = toQuestions(
    listOf(paper?.questions),
    examRecord.orderContent ? (JSON.parse(examRecord.orderContent) as OrderContent) : undefined,
  )
  const lists: PaperTypeLists = {}
  const titles: QuestionTitleMap = {}
  let keyIndex = 0
  // `keyIndex` runs on across the types: two single choices and one sorting get 1, 2 and 3. A type
  // without questions gets neither a list nor a title. Subs get no number of their own.
  for (const type of TYPES) {
    const list = questions.filter((question) => question.type === type)
    if (!list.length) continue
    for (const question of list) question.keyIndex = keyIndex += 1
    lists[`type${type}`] = list
    titles[type] = { score: list.reduce((sum, { score }) => sum + score, 0) }
  }
  return { lists, titles }
}

/** `stored` is the random order of this attempt; without one the questions stand as they came. */
function toQuestions(questions: ServerQuestion[], stored?: OrderContent): PaperQuestion[] {
  if (!stored) return questions.map((question) => toQuestion(question))
  // Ids are compared as text, so 7 and "7" match.
  const orders = new Map(stored.map((order) => [String(order.questionId), order]))
  return inOrder(
    questions.map((question, place) => {
      const order = orders.get(String(question.id))
      // A question missing from the stored order goes behind the listed ones: with four entries
      // counted from 0, one at place 1 gets 5.
      return toQuestion(question, order ?? { order: orders.size + place })
    }),
  )
}

function toQuestion(question: ServerQuestion, stored?: Partial<QuestionOrder>): PaperQuestion {
  const { id, type, score, content, parsing, parentId, subs } = question
  const result: PaperQuestion = {
    id,
    type,
    score: score || 0,
    content: content ?? '',
    parsing,
    parentId: parentId ?? undefined,
    order: stored?.order ?? question.order,
    answerRecord: toAnswerState(question),
    questionAttrCopys: toOptions(listOf(question.questionAttrCopys), stored),
  }
  if (type !== 6) return result
  const parts = listOf(subs)
  // With a stored order but no `subsOrder`, the empty list makes the subs keep their places;
  // without a stored order they are passed on as they came.
  result.subs = toQuestions(parts, stored && (stored.subsOrder ?? []))
  // The sort is stable, so the attempt's order survives within a type.
  result.subs.sort((one, other) => one.type - other.type)
  // A score of 0 counts as waiting, just like null; an essay without a record doesn't.
  result.noRead = parts.some(
    ({ type, answerRecord }) => type === 5 && answerRecord && !answerRecord.score,
  )
  return result
}

/** An option's order is its letter: the stored one, else its name. */
function toOptions(options: ServerOption[], stored?: Partial<QuestionOrder>): QuestionOption[] {
  const places = new Map(stored?.attrOrder?.map(({ attrId, order }) => [String(attrId), order]))
  return inOrder(
    options.map((option, place) => {
      const name = Math.trunc(Number(option.name)) || 0
      // Without a stored order the name gives the letter: "2" becomes 2, and a name that isn't a
      // number becomes 0. With one, an unlisted option goes behind the listed ones.
      return {
        id: option.id ?? '',
        name,
        type: String(option.type ?? ''),
        value: option.value ?? '',
        order: stored ? Number(places.get(String(option.id)) ?? places.size + place) : name,
      }
    }),
  )
}

function inOrder<T extends { order?: number | null | undefined }>(items: T[]): T[] {
  // Sorts in place, which is fine for the fresh arrays passed here. A missing order counts as 0,
  // and equal ones keep their sequence.
  items.sort((one, other) => (one.order ?? 0) - (other.order ?? 0))
  return items
}

function toAnswerState({ type, answerRecord }: ServerQuestion): AnswerState {
  const answer = fromWire(type, answerRecord?.answer)
  if (!answerRecord) {
    // The empty text as score marks a missing record, whereas null below means not scored yet. The
    // counts tell "unanswered" from "open" by this, so the two must not be merged.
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
