/*
 * Builds questions in memory, answers them through `choose` and `confirm`, and compares what
 * judging leaves behind. `asked` makes a question as it arrives, and `answered` takes it through
 * the usual order: build, choose row by row, confirm. The later tests hand such judged questions
 * to the counting and report functions, so these work on real judgements.
 */
import { expect, test } from 'vitest'
import type { PaperQuestion } from '@/store/activity/practiceActions'
import {
  choose,
  confirm,
  countedTry,
  counts,
  isAnswerable,
  optionState,
  practiceQuestion,
  reportOf,
} from './question'

/** The names are out of order on purpose: letters go by the rows. */
const asked = (type: number, right: number[], own: Partial<PaperQuestion> = {}): PaperQuestion => ({
  id: 1,
  type,
  content: '',
  questionAttrCopys: [2, 0, 1, 3].map((name) => ({
    id: `option-${name}`,
    name,
    value: '',
    isRight: Number(right.includes(name)),
  })),
  ...own,
})

/**
 * `rows` holds positions, not names: row 0 is the option named 2 and has the letter A.
 * `practiceQuestion` makes a new object, so the question passed in stays unanswered. Without rows
 * the question is judged but has no answer.
 */
function answered(question: PaperQuestion, rows: number[], isFromWrong = false) {
  const own = practiceQuestion(question)
  for (const row of rows) choose(own, own.questionAttrCopys[row]!)
  confirm(own, isFromWrong)
  return own
}

// An outcome lists the answer to send, the member's letters, the right letters and the verdict.
// Ticking row 1 before row 0 still gives `2,0` and AB; the second tick on row 3 takes the first
// one back.
test.each([
  ['single choice of the option named 0', asked(0, [0]), [1], ['0', 'B', 'B', true]],
  ['single choice, changed once', asked(0, [0]), [1, 2], ['1', 'C', 'B', false]],
  ['all of several, ticked backwards', asked(1, [2, 0]), [1, 0], ['2,0', 'AB', 'AB', true]],
  ['one too many, taken back', asked(1, [2, 0]), [0, 1, 3, 3], ['2,0', 'AB', 'AB', true]],
  ['some of several', asked(1, [2, 0, 1]), [0, 1], ['2,0', 'AB', 'ABC', false]],
])('%s', (_, question, rows, outcome) => {
  const { answer, myAnswerItem, correctItem, isCorrect } = answered(question, rows)
  expect([answer, myAnswerItem, correctItem, isCorrect]).toEqual(outcome)
})

test('after judging, what was missed and what was wrong stand out', () => {
  // Row 0 is chosen and right, so it stays plain; row 1 is right but missed, and row 2 is chosen
  // but wrong.
  const question = answered(asked(1, [2, 0]), [0, 2])
  expect(question.questionAttrCopys.map((option) => optionState(question, option))).toEqual([
    undefined,
    'right',
    'wrong',
    undefined,
  ])
})

test('a wrong answer is collected, a right one leaves the collection only when repeated', () => {
  const isCollected = (rows: number[], isFavorite: boolean, isFromWrong: boolean) =>
    answered(asked(0, [2], { isFavorite }), rows, isFromWrong).isFavorite
  // Name 2 is the right one here, so row 1 is a wrong answer and row 0 a right one.
  expect(isCollected([1], false, false)).toBe(true)
  expect(isCollected([0], true, false)).toBe(true)
  expect(isCollected([0], true, true)).toBe(false)
})

test('a true/false question can be answered wrongly, also where only the right option comes', () => {
  const only = { id: 'o', name: 0, value: '0', type: '0' }
  const question = practiceQuestion(asked(3, [], { questionAttrCopys: [only] }))
  expect(question.questionAttrCopys.map(({ value }) => value)).toEqual(['1', '0'])
  // `answered` builds the question a second time; both rows survive, as only a lone option is
  // expanded.
  expect(answered(question, [0])).toMatchObject({ answer: '1', isCorrect: false })
  expect(answered(question, [1])).toMatchObject({ answer: '0', isCorrect: true })
})

test('an empty row among the options is none', () => {
  const { questionAttrCopys: rows } = asked(0, [0])
  const question = practiceQuestion(asked(0, [0], { questionAttrCopys: [null, ...rows] as never }))
  expect(question.questionAttrCopys).toEqual(rows)
})

test('a question of an unknown kind is passed by, and is neither right nor wrong', () => {
  const unknown = asked(2, [0])
  expect(isAnswerable(unknown)).toBe(false)
  expect(counts([answered(unknown, [])])).toEqual({ correctNum: 0, wrongNum: 0, unAnswerNum: 1 })
})

test('a hand-in that is answered with little has a report all the same', () => {
  const questions = [answered(asked(0, [0]), [1]), answered(asked(0, [0]), [])]
  const figures = { totalNum: 2, correctNum: 1, unAnswerNum: 1, wrongNum: 0 }
  const time = { hour: 1, minute: 1, second: 5 }
  // 3665 seconds are 1 hour, 1 minute and 5 seconds; a figure in the reply goes before the
  // device's own.
  expect(reportOf({}, questions, 3665)).toEqual({ uId: 0, ...figures, ...time })
  expect(reportOf({ uId: 'r', second: 9 }, questions, 3665)).toMatchObject({ uId: 'r', second: 9 })
})

test('a report stands beside the answers that it counted, not beside later ones', () => {
  const wrong = answered(asked(0, [0]), [0])
  const first = [practiceQuestion(wrong, { choose: [], isConfirm: true, isFavorite: null })]
  expect(first[0]!.isWrong).toBeUndefined()
  const told = { correctNum: 0, wrongNum: 0, unAnswerNum: 1 }
  expect(countedTry(told, [[wrong], first])).toBe(first)
  // Without figures in the report each count is compared with itself, so the first try in the list
  // matches.
  expect(countedTry({}, [[wrong], first])).toEqual([wrong])
})
