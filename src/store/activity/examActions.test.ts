import { afterEach, expect, test, vi } from 'vitest'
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
afterEach(() => void vi.unstubAllGlobals())

test('a sign-up and its withdrawal hold although their answers get lost', async () => {
  await loadTexts()
  setVm({ $store: store, $router: {} as never })
  rootVm.global = { currentUser: { id: 'ada' } }
  let status = 4
  const done = (now: number) => () => {
    status = now
    throw new TypeError('the line broke')
  }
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
  expect(handler).toHaveBeenCalledTimes(2)
})
