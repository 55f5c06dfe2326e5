/*
 * Runs the exam actions through the real store against a faked back end, with toasts replaced by a
 * spy. One test loses the answers to requests that took effect, the other has a server that keeps
 * naming an older attempt.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toast } from '@/commons/screen/feedback'
import { rootVm, setVm } from '@/commons/session/setVm'
import { loadTexts } from '@/i18n'
import { answer } from '../../../tests/backEnd'
import '../screenModules'
import { store } from '../store'

vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  toast: vi.fn(),
}))
beforeEach(() => {
  setVm({ $store: store, $router: {} as never })
  rootVm.global = { currentUser: { id: 'ada' } }
  store.state.login.isLogin = true
})
afterEach(() => {
  vi.unstubAllGlobals()
  // The second test switches to fake timers, which would otherwise stay on for whatever runs next.
  vi.useRealTimers()
})

test('a sign-up and its withdrawal hold although their answers get lost', async () => {
  await loadTexts()
  let status = 4
  // Changes the status first and throws afterwards: the request has worked, but the client sees
  // only a broken line.
  const done = (now: number) => () => {
    status = now
    throw new TypeError('the line broke')
  }
  // Only the user record tells the truth here: status 2 after the sign-up, 4 again after the
  // withdrawal.
  answer({
    'exam/sign-auth': done(2),
    'exam/sign-auth/cancel-sign/s': done(4),
    'exam/exam/front/user-record/e': () => ({ id: 'e', signUp: { id: 's', status } }),
  })
  const handler = vi.fn()
  await store.dispatch('exam_sigUp', { id: 'e', handler })
  expect(toast).toHaveBeenLastCalledWith('报名成功')
  await store.dispatch('cancel_exam_sigUp', { id: 's', examId: 'e', handler })
  expect(toast).toHaveBeenLastCalledWith('取消报名成功')
  // Once for each action, so a lost answer doesn't keep the caller from being told.
  expect(handler).toHaveBeenCalledTimes(2)
})

test('a server that always names the best attempt is believed again once the result of a retake was seen', async () => {
  vi.useFakeTimers()
  const best = { id: 'best', status: 6, submitTime: 1 }
  const paperOf = (id: string) => ({ examRecord: { id }, paper: { questions: [] } })
  answer({
    'exam/exam/front/user-record/e': { id: 'e', examRecord: best },
    'exam/exam/front/exam-paper': paperOf('retake'),
    'exam/exam-record/front/submitPaper': { status: 1 },
    'exam/exam/front/score-detail': ({ examRecordId = 'best' }) => paperOf(examRecordId),
  })
  const latest = async () => (await store.dispatch('getOpenedExam', 'e')).examRecord
  await latest()
  await store.dispatch('getExamPaper', { mode: 'answer', examId: 'e' })
  await store.dispatch('submit_answers', {
    examId: 'e',
    examRecordId: 'retake',
    submitType: 'Hand',
    noAnswerCount: 0,
    answeredCount: 0,
    answers: {},
  })
  // The faked server still names `best`; the attempt just handed in wins over it.
  expect(await latest()).toMatchObject({ id: 'retake' })
  // No attempt is named in this call, and the faked detail would fall back to `best`, so `retake`
  // shows that the store passed on the id.
  const result = await store.dispatch('getExamPaper', { mode: 'detail', examId: 'e' })
  expect(result.examRecord.id).toBe('retake')
  vi.advanceTimersByTime(31_000)
  expect(await latest()).toEqual(best)
})
