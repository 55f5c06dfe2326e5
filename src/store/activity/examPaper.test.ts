/*
 * Builds small server replies by hand and checks how they turn into numbered questions, counts,
 * judgements and marks. The helpers make a question, its answer record and the reply around it,
 * and `lists` sends them through `toPaper`, so the counting functions get the same shape as from a
 * real reply. The codec between typed answers and their stored text is tested directly. The tests
 * share just the `options` rows, which `toPaper` copies and doesn't change, so they may run in any
 * order.
 */
import { describe, expect, test } from 'vitest'
import { fromBlanks, fromWire, isAnswered, toBlanks, toWire } from './answers/codec'
import { questionsOf, toPaper } from './examPaper'
import {
  countAnswers,
  countResults,
  hasMarks,
  isBeingScored,
  judge,
  resultMarks,
} from './examPaperCounts'
import type { ExamPaperReply, ExamQuestionType, ServerQuestion } from './examTypes'

type Given = Partial<ServerQuestion>

/**
 * A question is worth 200 hundredths, which is 2 points. `more` is spread last, so a row can
 * replace even the type, as the reading among the judgements does.
 */
const question = (id: string, type: ExamQuestionType, more: Given = {}): ServerQuestion => ({
  id,
  type,
  score: 200,
  content: id,
  ...more,
})
/**
 * A null score means answered but not scored yet. That differs from a question without `scored`,
 * which has no record at all.
 */
const scored = (answer: string, score: number | null): Given => ({
  answerRecord: { id: 'r', answer, score },
})
/**
 * `more` replaces whole top-level fields: a test that passes its own `examRecord` must repeat the
 * id, as nothing is merged into the default one.
 */
const reply = (
  questions: ServerQuestion[],
  more: Partial<ExamPaperReply> = {},
): ExamPaperReply => ({
  id: 'e1',
  name: 'Exam',
  duration: 60,
  sourceType: 1,
  showAnswerRule: 1,
  paperShowRule: 2,
  examRecord: { id: 'r1', score: null },
  paper: { questions, questionNum: questions.length, totalScore: 0 },
  ...more,
})
const options = ['0', '1', '2'].map((name) => ({ id: `o${name}`, name, value: name }))
const lists = (questions: ServerQuestion[]) => toPaper(reply(questions)).lists

test('numbers run by type, and the stored order counts within a type, for options too', () => {
  // "late" has the lowest stored order and still gets number 3, since sorting comes after single
  // choice on a paper. The option orders 2, 0, 1 belong to o0, o1, o2, so o1 comes first.
  const stored = [
    { questionId: 'late', order: 0, attrOrder: [] },
    {
      questionId: 'b',
      order: 1,
      attrOrder: [2, 0, 1].map((order, place) => ({ attrId: `o${place}`, order })),
    },
    { questionId: 'a', order: 2, attrOrder: [] },
    {
      questionId: 'read',
      order: 3,
      subsOrder: ['essay', 'one', 'two'].map((questionId, order) => ({ questionId, order })),
    },
  ]
  const subs = [question('two', 1), question('one', 1), question('essay', 5)]
  const paper = toPaper(
    reply(
      [
        question('read', 6, { subs }),
        question('late', 8),
        question('a', 1),
        question('b', 1, { questionAttrCopys: options }),
      ],
      { examRecord: { id: 'r1', orderContent: JSON.stringify(stored) } },
    ),
  )
  const numbered = questionsOf(paper.lists)
  expect(numbered.map(({ id, keyIndex }) => `${keyIndex} ${id}`)).toEqual([
    '1 b',
    '2 a',
    '3 late',
    '4 read',
  ])
  expect(numbered[0]!.questionAttrCopys.map(({ name, order }) => [name, order])).toEqual([
    [1, 0],
    [2, 1],
    [0, 2],
  ])
  // The stored order is essay, one, two. Sorting by type moves the essay to the end, and the two
  // single choices keep their stored order although the server sent "two" first.
  expect(numbered[3]!.subs!.map(({ id }) => id)).toEqual(['one', 'two', 'essay'])
  expect(paper.titles[1]).toEqual({ score: 400 })
})

test('empty rows keep nobody from a paper', () => {
  // Puts a null row before the real ones; the cast lets it past the types. It is used at three
  // levels: questions, subs and options.
  const holes = (...rows: object[]) => [null, ...rows] as never
  const sub = question('sub', 1, { questionAttrCopys: holes(...options) })
  const [read] = questionsOf(lists(holes(question('read', 6, { subs: holes(sub) }))))
  expect(read!.subs!.map(({ questionAttrCopys }) => questionAttrCopys.length)).toEqual([3])
})

test.each([
  [1, '0', '0'],
  [2, ['1', '3'], '1,3'],
  [2, [], ''],
  [8, 'BAC', '1|0|2'],
  [5, 'a,b', 'a,b'],
] as const)('type %i: %j travels as %j, and back', (type, answer, wire) => {
  expect(toWire(type, answer as string | string[])).toBe(wire)
  expect(fromWire(type, wire)).toEqual(answer)
})

test('blanks keep their places, none filled is no answer, and a separator can not be typed', () => {
  // Three fields go in and three come out, so the empty first and last keep their places. The
  // separator typed inside the second one is dropped: "b@answer@c" becomes "bc".
  expect(toBlanks(fromBlanks(['', 'b@answer@c', '']), 3)).toEqual(['', 'bc', ''])
  expect(fromBlanks(['', ''])).toBe('')
})

describe('counts', () => {
  test('a reading counts once, an emptied list not at all', () => {
    const subs = [question('s1', 1, scored('0', null)), question('s2', 2, scored('', null))]
    const paper = lists([
      question('1', 2, scored('', null)),
      question('2', 1, scored('0', null)),
      question('3', 6, { subs }),
    ])
    // The results stand in paper order, not in the order given: question 2 is single choice and
    // comes first, then 1, whose multiple choice is empty, then the reading, for which one
    // answered sub is enough.
    expect(questionsOf(paper).map(isAnswered)).toEqual([true, false, true])
    expect(countAnswers(paper)).toEqual({
      questionNum: 3,
      answerNum: 2,
      unAnswerNum: 1,
      checkNum: 0,
    })
  })

  test.each<[string, Given, string]>([
    ['full marks', scored('a', 200), 'right'],
    ['no marks', scored('a', 0), 'wrong'],
    ['not scored', scored('a', null), 'open'],
    ['an empty answer', scored('', 0), 'unanswered'],
    ['no record', {}, 'unanswered'],
    [
      'a reading with empty answers',
      { type: 6, subs: [question('s', 1, scored('', 0))] },
      'unanswered',
    ],
  ])('%s', (_, given, judgement) => {
    expect(judge(questionsOf(lists([question('1', 1, given)]))[0]!)).toBe(judgement)
  })

  test('an unscored attempt shows what is sure, a hidden result nothing', () => {
    const subs = [
      question('s1', 1, scored('0', 100)),
      question('s2', 1, scored('1', 0)),
      question('s3', 5),
    ]
    const questions = [question('1', 1, scored('0', 200)), question('2', 6, { subs })]
    const exam = reply(questions)
    // The score is null but nothing is open, so the sure scores are added: 200 from the first
    // question, 100 and 0 from the reading's choices, 300 in all or 3 points. The reading is right
    // because one part scored above 0.
    expect(countResults(lists(questions), exam)).toMatchObject({ correctNum: 2, score: 3 })
    // The exam's own rule 10 hides the score too. A rule of -1 given as the third argument, as
    // below, hides the counts alone and leaves the score of 3.
    const hidden = countResults(lists(questions), { ...exam, showAnswerRule: 10 })
    expect([hidden.correctNum, hidden.score, hidden.answerNum]).toEqual(['-', '-', 2])
    const withoutAnswers = countResults(lists(questions), exam, -1)
    expect([withoutAnswers.correctNum, withoutAnswers.score]).toEqual(['-', 3])
    // A multiple choice with an answer and a null score needs no marker, so the server can't be
    // done, and even the sums already known stay hidden.
    const atIt = lists([...questions, question('3', 2, scored('1', null))])
    expect(countResults(atIt, exam)).toMatchObject({ correctNum: '-', errorNum: '-', score: '-' })
  })

  test('only what needs no marker tells that the server is still at it', () => {
    // The unscored essay is open in both cases and must not count, since it waits for a person.
    // Only the single choice's score, 0 or null, decides.
    const essay = question('1', 5, scored('a', null))
    expect(isBeingScored(lists([essay, question('2', 1, scored('0', 0))]))).toBe(false)
    expect(isBeingScored(lists([essay, question('2', 1, scored('0', null))]))).toBe(true)
  })

  // A paper with one reading that holds one answered essay: `essay` is that essay's score, `score`
  // that of the whole attempt, null until there is one.
  const readingWith = (essay: number, score: number | null) => {
    const subs = [question('essay', 5, scored('a', essay))]
    return reply([question('1', 6, { subs })], { examRecord: { id: 'r1', score } })
  }

  test('an essay of a reading that scored 0 is wrong only once the paper is marked', () => {
    const [reading] = questionsOf(toPaper(readingWith(0, null)).lists)
    // An essay score of 0 sets `noRead`, as it may stand for "not marked yet". The judgement is
    // "wrong" both times, and just `isFinal` turns "wp" into "error".
    const marks = [false, true].map((isFinal) => resultMarks(reading!, 1, isFinal))
    expect(marks).toEqual([['wp'], ['error']])
  })

  test.each([
    ['the paper still waits', 0, null, undefined],
    ['it was marked with nothing', 0, 500, true],
    ['somebody else has marked it', 100, 500, false],
  ])('it scored 0 before its marks, too: %s', (_, essay, score, outcome) => {
    // The marker gives 0, which the paper showed before. With the attempt still unscored nothing
    // has changed, so the outcome is undefined; a total of 500 proves that it was marked; an essay
    // at 100 differs from the 0 sent.
    const marks = [{ questionId: 'essay', type: 5, score: 0 } as const]
    expect(hasMarks(readingWith(essay, score), readingWith(0, null), marks)).toBe(outcome)
  })
})
