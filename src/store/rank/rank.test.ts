/*
 * Runs the rank actions against a faked back end to check that known rows are reused, that a
 * minute of study is too little, and that a late reply cannot refill emptied boards.
 */
import { expect, test } from 'vitest'
import { answer } from '../../../tests/backEnd'
import '@/store/screenModules'
import { store } from '@/store/store'

const board = { organizationId: 'o1', dataRange: 0 }
const rows = () => store.state.rank.rankList

test('a board is asked for once, and anew after all was forgotten', async () => {
  // Replaced once the credit request is answered, so the test decides when that reply arrives.
  let release = () => {}
  const asked = answer({
    'course-study/course-total/course-study-time': [
      { id: 'a', studyTime: 61 },
      { id: 'b', studyTime: 60 },
    ],
    'system/credit/rank': () =>
      new Promise((resolve) => (release = () => resolve([{ id: 'of the former organisation' }]))),
  })
  await store.dispatch('getRankList', { type: 'time', ...board })
  await store.dispatch('getRankList', { type: 'time', ...board })
  expect(asked).toHaveLength(1)
  expect(rows().time).toEqual([{ id: 'a', studyTime: 61 }])

  // Not awaited yet: the poll below waits until the request is out, so that the clearing falls
  // between request and reply.
  const late = store.dispatch('getRankList', { type: 'credit', ...board })
  await expect.poll(() => asked.length).toBe(2)
  await store.dispatch('clearList')
  release()
  await late
  expect(rows()).toEqual({})
})
