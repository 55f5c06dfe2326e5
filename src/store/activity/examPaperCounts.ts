import { isAnswered } from './answers/codec'
import { isMark } from './answers/marks'
import { questionsOf, toPaper } from './examPaper'
import type { SubmittedMarks } from './examPaperActions'
import type { ExamPaperReply, PaperQuestion, PaperTypeLists } from './examTypes'

export interface AnswerCounts {
  questionNum: number
  answerNum: number
  unAnswerNum: number
  /** Questions that the learner wants to look at again. */
  checkNum: number
}

export function countAnswers(lists: PaperTypeLists): AnswerCounts {
  const questions = questionsOf(lists)
  const answerNum = questions.filter(isAnswered).length
  return {
    questionNum: questions.length,
    answerNum,
    unAnswerNum: questions.length - answerNum,
    checkNum: questions.filter(({ answerRecord }) => answerRecord.isCheck).length,
  }
}

/** open: answered, and not scored yet. */
export type Judgement = 'right' | 'wrong' | 'unanswered' | 'open'

/** Without a record of an answer the score is an empty text, without a score yet it is null. */
const hasRecord = ({ answerRecord }: PaperQuestion) => answerRecord.score !== ''
const scoreOf = ({ answerRecord }: PaperQuestion) => Number(answerRecord.score) || 0

export function judge(question: PaperQuestion): Judgement {
  const parts = (question.subs ?? [question]).filter(hasRecord)
  if (!parts.length || !isAnswered(question)) return 'unanswered'
  if (parts.some(({ answerRecord }) => answerRecord.score === null)) return 'open'
  return parts.some((part) => scoreOf(part) > 0) ? 'right' : 'wrong'
}

export interface ResultCounts {
  questionNum: number
  correctNum: number | '-'
  errorNum: number | '-'
  unAnswerNum: number | '-'
  answerNum: number
  /** In points. */
  score: number | '-'
}

/**
 * `rule`: how much may be seen of the answers. The score stays hidden by the exam's own rule, and as long as the
 * server works on it.
 */
export function countResults(
  lists: PaperTypeLists,
  exam: ExamPaperReply,
  rule = exam.showAnswerRule,
): ResultCounts {
  const questions = questionsOf(lists)
  const by = (wanted: Judgement) => questions.filter((question) => judge(question) === wanted)
  const { score = null } = exam.examRecord
  const isHidden = (one: number) => one === -1 || one === 10
  const isScored = score !== null || !isBeingScored(lists)
  const counts = {
    questionNum: questions.length,
    answerNum: questions.filter(isAnswered).length,
    score:
      isHidden(exam.showAnswerRule) || !isScored
        ? ('-' as const)
        : (score ?? objectiveScore(by('right'))) / 100,
  }
  if (isHidden(rule)) return { ...counts, correctNum: '-', errorNum: '-', unAnswerNum: '-' }
  return {
    ...counts,
    correctNum: isScored ? by('right').length : '-',
    errorNum: isScored ? by('wrong').length : '-',
    unAnswerNum: by('unanswered').length,
  }
}

/** What is sure before a marker has seen the paper, in hundredths. */
const objectiveScore = (questions: PaperQuestion[]): number =>
  questions
    .filter(({ type }) => type !== 4 && type !== 5)
    .flatMap((question) => question.subs?.filter(({ type }) => type !== 5) ?? [question])
    .reduce((sum, question) => sum + scoreOf(question), 0)

/** What a marker scores: blanks, essays, and the essays of a reading question. */
export const markedByHand = (question: PaperQuestion): PaperQuestion[] =>
  (question.subs ?? [question]).filter(({ type }) => type === 5 || (type === 4 && !question.subs))

const marksOf = (exam: ExamPaperReply) =>
  questionsOf(toPaper(exam).lists)
    .flatMap(markedByHand)
    .map(({ id, answerRecord }) => [id, answerRecord.score] as const)

/**
 * Whether a paper has these marks, and not another marker's; nothing while it still waits for some. `opened`
 * is the paper as it was before.
 */
export function hasMarks(
  exam: ExamPaperReply,
  opened: ExamPaperReply,
  marks: SubmittedMarks['marks'],
): boolean | undefined {
  const stored = new Map(marksOf(exam))
  if (marks.some(({ questionId }) => typeof stored.get(questionId) !== 'number')) return undefined
  // Some back ends write 0 where nobody has marked yet.
  const isBlank = marks.every(({ questionId }) => stored.get(questionId) === 0)
  const figures = (one: ExamPaperReply) => JSON.stringify([one.examRecord.score, marksOf(one)])
  const isScored = typeof exam.examRecord.score === 'number'
  if (isBlank && !isScored && figures(exam) === figures(opened)) return undefined
  return marks.every(({ questionId, score }) => stored.get(questionId) === score)
}

/** The server hasn't come to it yet: answers that need no marker have no score either. */
export const isBeingScored = (lists: PaperTypeLists): boolean =>
  questionsOf(lists).some((one) => judge(one) === 'open' && !markedByHand(one).length)

/** Where nothing was answered there is nothing to mark. */
export const isToBeMarked = (question: PaperQuestion): boolean =>
  hasRecord(question) && isAnswered(question)

/** How a question's number stands out on the answer sheet. */
export type Mark = 'yd' | 'wd' | 'error' | 'djc' | 'wp'

export function answerMarks(question: PaperQuestion): Mark[] {
  const marks: Mark[] = [isAnswered(question) ? 'yd' : 'wd']
  return question.answerRecord.isCheck ? [...marks, 'djc'] : marks
}

/** `isFinal`: nothing waits for a marker any more. */
export function resultMarks(
  question: PaperQuestion,
  showAnswerRule: number,
  isFinal: boolean,
): Mark[] {
  if (showAnswerRule === -1) return ['wp']
  const wrong = question.noRead && !isFinal ? 'wp' : 'error'
  const judged = { right: 'yd', wrong, unanswered: 'wd', open: 'wp' } as const
  return [judged[judge(question)]]
}

export const markingMarks = (question: PaperQuestion): Mark[] => {
  const parts = markedByHand(question).filter(isToBeMarked)
  if (!parts.length) return ['wp']
  const isMarked = parts.every(({ answerRecord, score }) => isMark(answerRecord.markpaper, score))
  return [isMarked ? 'yd' : 'wd']
}
