/*
 * Checks how a questionnaire's answers are judged, restored, sent and matched to lecturers.
 * `question` builds one through `questionOf`, mostly from stored answers, and the tests then ask
 * for its mistake or its wire form. Drafts go the way of the screen: `givenOf` takes what was
 * said, and `questionOf` fits it to a paper whose rows or options may have changed. The expected
 * messages are real texts, so these are loaded before the first test.
 */
import { beforeAll, expect, test } from 'vitest'
import { loadTexts } from '@/i18n'
import type { PaperQuestion } from '@/store/activity/researchTypes'
import { givenOf, isTicked, limitText, mistakeOf, questionOf, wireOf } from './question'
import { recordsOf } from './sheet'

beforeAll(() => loadTexts())

const options = (count: number, value = 'x') =>
  Array.from({ length: count }, (_, place) => ({ name: String(place), value }))

/**
 * Multiple choice with eleven options unless `own` says otherwise, so that both `1` and `10` are
 * names.
 */
const question = (own: Partial<PaperQuestion>) =>
  questionOf({ id: 1, type: 2, content: '', questionAttrs: options(11), ...own }, 0)

/**
 * Options without a text stand for the steps of satisfaction; from name 3 on a choice is a
 * complaint.
 */
const scale = { type: 1, questionAttrs: options(5, '') } as const
/**
 * An empty string is a row without a choice, while `0` is the first option.
 */
const rows = (...chooses: string[]) =>
  chooses.map((choose) => ({ content: '', questionAttrs: options(2), choose }))

test.each<[what: string, own: Partial<PaperQuestion>, mistake: string | undefined]>([
  ['nothing, and nothing needed', {}, undefined],
  ['nothing', { required: 1 }, '必答题'],
  ['blanks', { type: 5, required: 1, answer: ' \n' }, '必答题'],
  ['too few', { min: 2, answer: '1' }, '多选题'],
  ['enough', { min: 2, answer: '1,10' }, undefined],
  ['a row without a choice', { type: 9, required: 1, subs: rows('0', '') }, '必答题'],
  ['all rows, with the first option', { type: 9, required: 1, subs: rows('0', '0') }, undefined],
])('an answer with %s', (_, own, mistake) => {
  expect(mistakeOf(question(own), false) ?? '').toContain(mistake ?? '')
  // Needed beside the line above, which accepts any message where none is expected: every text
  // contains the empty one.
  expect(Boolean(mistakeOf(question(own), false))).toBe(Boolean(mistake))
})

test('in a survey of a class, who complains says why', () => {
  // Nothing marks the question as required; being a choice in a class survey is enough.
  expect(mistakeOf(question(scale), true)).toContain('必答题')
  expect(mistakeOf(question({ ...scale, answer: '2' }), true)).toBeUndefined()
  expect(mistakeOf(question({ ...scale, answer: '3' }), true)).toContain('“不满意”')
  expect(mistakeOf(question({ ...scale, answer: '3', remark: '太远' }), true)).toBeUndefined()
  expect(mistakeOf(question({ ...scale, answer: '3' }), false)).toBeUndefined()
})

test('a complaint that was taken back is handed in without its reason, which the draft still has', () => {
  const complaint = question({ ...scale, answer: '4', remark: '太远' })
  expect(wireOf(complaint, true).remark).toBe('太远')
  // The reason stays in the question, and only `wireOf` leaves it out, so complaining again brings
  // it back.
  complaint.answer = '0'
  expect(wireOf(complaint, true).remark).toBe('')
  expect(givenOf(complaint).remark).toBe('太远')
  expect(wireOf(question({ isRemark: 1, remark: '好' }), false).remark).toBe('好')
})

test('options that the organisers have taken away are no longer chosen', () => {
  const again = (own: Partial<PaperQuestion>, answer: string | string[], chooses: string[] = []) =>
    questionOf({ id: 1, type: 2, content: '', questionAttrs: options(2), ...own }, 0, {
      answer,
      remark: '',
      chooses,
    })
  // Only the names 0 and 1 are offered. The 7 is dropped from choices and matrix rows, but a free
  // text is never compared with options.
  expect(again({}, ['1', '7']).answer).toEqual(['1'])
  expect(again({ type: 1 }, '7').answer).toBe('')
  expect(again({ type: 5 }, '很好').answer).toBe('很好')
  const matrix = again({ type: 9, subs: rows('', '') }, '', ['1', '7'])
  expect(matrix.subs.map(({ choose }) => choose)).toEqual(['1', ''])
})

test('answers stay with the words that they were given to, where the organisers took others away', () => {
  const named = (...values: string[]) => values.map((value, place) => ({ name: `${place}`, value }))
  const matrix = (contents: string[], values: string[]) => ({
    id: 1,
    type: 9 as const,
    content: '',
    subs: contents.map((content) => ({ content, questionAttrs: named(...values) })),
  })
  const steps = ['好', '一般', '差']
  const given = questionOf(matrix(['顺手', '准时', '清楚', '清楚'], steps), 0)
  // The two rows with equal words get different choices, 2 and 0, to show that they are not mixed
  // up.
  for (const [place, row] of given.subs.entries()) row.choose = ['0', '1', '2', '0'][place]!
  const chosen = (contents: string[], values = steps) =>
    questionOf(matrix(contents, values), 0, givenOf(given)).subs.map(({ choose }) => choose)
  // Each row moves up by one and takes its choice along; the equal rows keep their order.
  expect(chosen(['准时', '清楚', '清楚'])).toEqual(['1', '2', '0'])
  // A reworded row in the same place keeps its choice.
  expect(chosen(['很顺手', '准时', '清楚', '清楚'])).toEqual(['0', '1', '2', '0'])
  // Without the first step, the second one is now named 0, so the choice 1 becomes 0. The new row
  // starts empty.
  expect(chosen(['准时', '便宜'], ['一般', '差'])).toEqual(['0', ''])

  const choice = { id: 1, type: 2 as const, content: '' }
  const ticked = questionOf({ ...choice, questionAttrs: named('a', 'b', 'c') }, 0)
  ticked.answer = ['0', '2']
  const again = questionOf({ ...choice, questionAttrs: named('b', 'c') }, 0, givenOf(ticked))
  // a and c were ticked; a is gone, and c is now named 1.
  expect(again.answer).toEqual(['1'])
})

test('stored answers come back as they were given', () => {
  const stored = question({ answer: '1,10', min: 1, max: 3 })
  // Names are compared whole: `1,10` ticks two options, and the 1 doesn't also match 10.
  expect(stored.questionAttrs.filter((option) => isTicked(stored, option))).toHaveLength(2)
  expect(wireOf(stored, false).answer).toBe('1,10')
  expect(limitText(stored)).toBe('最少选择 1 项，最多选择 3 项')
  // Here the record marks the option itself, by an `answer` equal to its name.
  const marked = [{ content: '', questionAttrs: [{ name: '0' }, { name: '1', answer: '1' }] }]
  expect(wireOf(question({ type: 9, subs: marked }), false).subs).toEqual(['1'])
})

test('the record of each lecturer, or none at all', () => {
  const lecturers = ['a', 'b'].map((id) => ({ id, lecturerName: id }))
  const [one, two] = [{ id: 1 }, { id: 2 }]
  expect(recordsOf(lecturers, [one, two])).toEqual([one, two])
  // One record without a name could belong to either lecturer, so there is no result at all.
  expect(recordsOf(lecturers, [one])).toBeUndefined()
  expect(recordsOf(lecturers, [])).toEqual([undefined, undefined])
  const named = { id: 2, lecturerId: 'b' }
  expect(recordsOf(lecturers, [named])).toEqual([undefined, named])
  expect(recordsOf(lecturers, [null, named])).toEqual([undefined, named])
  // No record has a name but their number fits, so they go by position and the null keeps its
  // place.
  expect(recordsOf(lecturers, [null, one])).toEqual([null, one])
})
