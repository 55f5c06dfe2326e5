/*
 * Plays a back end that stores a remark but loses its answer, and follows what postOnce does with
 * the next, changed text: it is held back once, then posted.
 */
import { expect, test, vi } from 'vitest'
import { HttpFailure, UnknownOutcome } from '@/commons/network/http'
import { asMarkup } from '@/commons/html/plainText'
import { HeldBack } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import { store } from '../store'
import { postOnce } from './postOnce'
import type { Remark } from './types'

vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  toast: vi.fn(),
}))

test('what was changed after a lost answer goes out once the member knows that the first arrived', async () => {
  Object.assign(rootVm, { $store: store, global: { currentUser: { id: 'member-1' } } })
  store.state.login.isLogin = true
  const there: Remark[] = []
  const noLine = () => Promise.reject(new HttpFailure(0))
  let read = async () => there
  let isLost = true
  const say = (content: string) =>
    postOnce({
      about: ['course-1'],
      content: asMarkup(content),
      read: () => read(),
      async post() {
        there.push({ id: there.length, memberId: 'member-1', content } as Remark)
        // The remark is already stored, but from here on reading fails too, so postOnce cannot
        // find out whether it arrived.
        if (isLost) read = noLine
        return isLost ? noLine() : there.at(-1)!
      },
    })
  await expect(say('好课')).rejects.toBeInstanceOf(UnknownOutcome)
  read = async () => there
  isLost = false
  // Reading works again and shows the first remark, so the changed text is stopped before it is
  // posted.
  await expect(say('好课，谢谢')).rejects.toBeInstanceOf(HeldBack)
  // The same call now goes through, and each text is stored once.
  await say('好课，谢谢')
  expect(there.map(({ content }) => content)).toEqual(['好课', '好课，谢谢'])
})
