/*
 * Checks what `settled` makes of a post and of the looks that follow its failure, then that three
 * store actions reject with a refusal when the server answers 500. The modules of the screens are
 * imported for their effect alone, so that `dispatch` knows these actions.
 */
import { expect, test, vi } from 'vitest'
import {
  HttpFailure,
  LateAnswer,
  NotArrived,
  UnknownOutcome,
  isRefusal,
} from '@/commons/network/http'
import { answer, refused } from '../../tests/backEnd'
import './screenModules'
import { settled } from './settled'
import { store } from './store'

const REFUSED = new HttpFailure(400)
const BUSY = new HttpFailure(503)

test.each<[string, HttpFailure | undefined, (boolean | HttpFailure)[], unknown]>([
  ['done', undefined, [], 'settled'],
  ['done, the answer lost', new HttpFailure(0), [true], 'settled'],
  ['done a little after the gateway gave up', new HttpFailure(504), [false, true], 'settled'],
  ['refused because an earlier try has arrived', REFUSED, [true], 'settled'],
  ['refused', REFUSED, [false], REFUSED],
  ['refused, and nobody can look', REFUSED, [new HttpFailure(0)], REFUSED],
  ['lost', new HttpFailure(0), [false, false], NotArrived],
  ['lost, and nobody can look', new HttpFailure(0), [new HttpFailure(0)], UnknownOutcome],
  ['not now', BUSY, [], BUSY],
  ['after the end of the session', new LateAnswer(), [], LateAnswer],
])('%s', async (_, failure, looks, result) => {
  vi.useFakeTimers()
  const post = vi.fn(async () => {
    if (failure) throw failure
  })
  // Each look takes the next entry: a boolean is its answer, a failure means that nobody could
  // look.
  const isThere = vi.fn(async () => {
    const there = looks.shift()
    if (there instanceof HttpFailure) throw there
    return Boolean(there)
  })
  // A plain `HttpFailure` is kept, so a row can name the very one it expects; a subclass is
  // reduced to its class.
  const outcome = settled(post, isThere).then(
    () => 'settled',
    (reason: HttpFailure) => (reason.constructor === HttpFailure ? reason : reason.constructor),
  )
  await vi.advanceTimersByTimeAsync(2000)
  expect(await outcome).toEqual(result)
  expect(post).toHaveBeenCalledOnce()
  // An entry left over would mean that an expected look was never made.
  expect(looks).toEqual([])
  vi.useRealTimers()
})

const { dispatch } = store

test.each([
  [
    'a withdrawal from a competition',
    'microclass/competition-regist/cancel',
    () => dispatch('getCancelMatchSignup', { competitionId: 7 }),
  ],
  [
    "a juror's mark",
    'microclass/works-jury/mark-score',
    () => dispatch('juryMarkScore', { businessId: 7, score: 800 }),
  ],
  [
    'the price of a document',
    'course-study/knowledge/down/7',
    () => dispatch('setKnowledgeDownCount', '7'),
  ],
])(
  '%s is refused by status 500 as well, though it travels as a question',
  async (_, path, send) => {
    answer({ [path]: refused(80_010, 500) })
    // `isRefusal` gets the failure and its verdict becomes the result, so a failure of another
    // kind gives false.
    expect(await send().catch(isRefusal)).toBe(true)
  },
)
