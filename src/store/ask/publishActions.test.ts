/*
 * Sends the same words to two discussions, the first time without success, and checks that the
 * retry writes a reply of its own and doesn't take the other discussion's for it.
 */
import { expect, test, vi } from 'vitest'
import { answer, refused } from '../../../tests/backEnd'
import { UnknownOutcome } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import '../screenModules'
import { store } from '../store'

// Whatever the member is asked on the way is answered with yes.
vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  messageBox: vi.fn(() => Promise.resolve('confirm')),
}))

test('a reply that got lost is not found under another discussion', async () => {
  Object.assign(rootVm, { $store: store, global: { currentUser: { id: 'member-1' } } })
  store.state.login.isLogin = true
  const replies: object[] = []
  let isBroken = true
  answer({
    'ask-bar/discuss/my-reply-page-merge': () => replies,
    'ask-bar/discuss/reply': (_: object, { discussId, contentText }: Record<string, string>) => {
      // Refused before anything is stored, so this reply really is missing from the list.
      if (isBroken) return refused(0, 504)
      replies.unshift({ id: replies.length + 1, type: 2, discussId, contentText })
      return replies[0]
    },
  })
  const say = (discussId: string) =>
    store.dispatch('askSendDiscussDatasUrl', { discussId, contentText: '谢谢' })
  await expect(say('first')).rejects.toBeInstanceOf(UnknownOutcome)
  isBroken = false
  await say('second')
  await say('first')
  // Newest first: the retry stands before `second`. Were the words alone compared, the retry would
  // find the reply to `second` and post nothing.
  expect(replies).toMatchObject([{ discussId: 'first' }, { discussId: 'second' }])
})
