/*
 * Sends each deed while a stranger answers in the platform's place, and checks that it is neither
 * lost nor done twice. `takes` and `tells` build the fake back end: writes add to `there`, reads
 * derive from it, and while `met` is set both give the stranger's reply. A round sends a deed with
 * the stranger in the way and, unless the member was told that it is done, once more without. The
 * handlers share `there` and `met` with the test, so a round sets both before it sends.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { rootVm } from '@/commons/session/setVm'
import { answer, by, refused } from '../../tests/backEnd'
import { type Stranger, strangers } from '../../tests/gateways'
import { openAttempt } from './activity/answers/attempt'
import { examBackEnd } from './activity/answers/examBackEnd'
import './screenModules'
import { sentOnce } from './sentOnce'
import { store } from './store'

/** Who answers in the platform's place, and whether the platform has heard of the request. */
let met: { stranger: Stranger; isBehind: boolean } | undefined
/** What the platform has, by the number of each request, or by what it is about. */
const there = new Set<string>()

type Form = Record<string, string>
const takes =
  (keyOf: (form: Form) => string, reply: unknown = {}) =>
  (_: Form, form: Form) => {
    // With `isBehind` the request is recorded although the sender gets the stranger's reply: done,
    // but nobody was told.
    if (!met || met.isBehind) there.add(keyOf(form))
    return met ? by(met.stranger) : reply
  }
const tells = (reply: () => unknown) => () => (met ? by(met.stranger) : reply())

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  there.clear()
  const global = { currentUser: { id: `member-${Math.random()}` } }
  Object.assign(rootVm, { $store: store, global })
  store.state.login.isLogin = true
  answer({
    'system/feedback': takes(({ requestId }) => requestId!),
    'exam/mall/order-front': takes(({ requestId }) => requestId!, { id: 'o1' }),
    'ask-bar/praise': takes(({ objectId }) => objectId!, { id: 'p1' }),
    'ask-bar/discuss/d1': tells(() => ({ praise: there.has('d1') ? { id: 'p1' } : null })),
    'exam/exam-record/front/submitPaper': takes(
      ({ submitType, answerRecords }) => submitType + answerRecords!,
      { status: 1 },
    ),
    'exam/exam/front/user-record/e1': tells(() => ({
      examRecord: { id: 'r1', status: there.size ? 5 : 1 },
    })),
    'exam/exam/front/answer-record': tells(() => []),
  })
})
afterEach(() => void vi.useRealTimers())

/** Each resolves once the member reads that it is done. */
const deeds: Record<string, () => Promise<unknown>> = {
  form: () => store.dispatch('feedBackResult', { content: 'A word' }),
  order: () =>
    sentOnce({
      about: ['order', 'g1'],
      content: { goodsId: 'g1' },
      post: (requestId) =>
        store.dispatch('submitOrder', {
          goodsId: 'g1',
          goodsCount: 1,
          expressType: 1,
          notes: '',
          requestId,
        }),
    }),
  like: () => store.dispatch('setPraise', { objectId: 'd1', objectType: 4 }),
  async exam() {
    const attempt = await openAttempt('r1', examBackEnd)
    // A second sending may find the attempt begun by the one before, and then goes straight on to
    // handing it in.
    if (!attempt.about) {
      // 9e6 ms are two and a half hours, so the 90 seconds that pass in `isDone` don't reach the
      // end of the exam.
      const about = { examId: 'e1', name: '', endTime: Date.now() + 9e6, wakeAt: 0, ahead: 0 }
      await attempt.begin({ ...about, questions: [['1']], texts: [], openedAt: Date.now() }, false)
      await attempt.give('1', 'A')
    }
    await attempt.decide('learner')
    const { end } = await attempt.deliver()
    // `deliver` can resolve without success; throwing makes `isDone` count that as not done.
    if (end !== 'done') throw refused(0)
  },
}

async function isDone(send: () => Promise<unknown>): Promise<boolean> {
  // Both outcomes are handled before the clock moves, so a rejection during the wait isn't
  // reported as unhandled.
  const outcome = send().then(
    () => true,
    () => false,
  )
  // Longer than the 30 seconds for which patience lasts by default, so such retries end within it.
  await vi.advanceTimersByTimeAsync(90_000)
  return outcome
}

test.each(Object.entries(strangers))(
  '%s loses nothing, and nothing happens twice',
  async (_, stranger) => {
    for (const [name, send] of Object.entries(deeds)) {
      // Who counts requests stands in front of the platform.
      for (const isBehind of stranger.status === 429 ? [false] : [false, true]) {
        there.clear()
        // A new member for each round: what is kept by member, as own deeds are, can't carry over.
        rootVm.global.currentUser = { id: `${name}-${Math.random()}` }
        met = { stranger, isBehind }
        const isTold = await isDone(send)
        // Nobody may read that it is done while the platform has nothing. Name and `isBehind`
        // stand on both sides to show which round failed.
        expect([name, isBehind, isTold && !there.size]).toEqual([name, isBehind, false])
        met = undefined
        const isToldThen = isTold || (await isDone(send))
        // A form sent again with the same number leaves one entry; a new number would make it two.
        expect([name, isBehind, isToldThen, there.size]).toEqual([name, isBehind, true, 1])
      }
    }
  },
)
