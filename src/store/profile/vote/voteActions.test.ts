/*
 * Checks through the store that a recorded vote reaches the screens in one shape, however the
 * server writes the chosen answer.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { answer } from '../../../../tests/backEnd'
import '../../screenModules'
import { store } from '../../store'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['B', 'B'],
  [['A', 'B'], 'A,B'],
  [2, '2'],
  [null, ''],
])('the answer %j of a vote is read as "%s"', async (given, read) => {
  // The option's key is a number here and has to come back as text, and the null after the
  // question has to vanish.
  const questionAttrs = [{ name: 2, value: 'Monday' }]
  answer({
    'exam/vote/front/user-record-detail': {
      questions: [{ id: 1, type: '1', maxChoice: '1', answer: given, questionAttrs }, null],
    },
  })
  const { questions } = await store.dispatch('getUserRecordDetail', { voteId: 1 })
  expect(questions).toEqual([
    { id: 1, type: 1, maxChoice: 1, answer: read, questionAttrs: [{ name: '2', value: 'Monday' }] },
  ])
})
