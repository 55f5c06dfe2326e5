import { expect, test, vi } from 'vitest'
import { answer, refused } from '../../../tests/backEnd'
import { asMarkup } from '@/commons/html/plainText'
import { UnknownOutcome } from '@/commons/network/http'
import { rootVm } from '@/commons/session/setVm'
import '../screenModules'
import { store } from '../store'
import { rowDeeds } from './deeds'
import { keepList } from './lists'
import { contentRow } from './rows'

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
  expect(replies).toMatchObject([{ discussId: 'first' }, { discussId: 'second' }])
})

test('what was just published and rewritten is listed so, though a copy of the database is behind', async () => {
  Object.assign(rootVm, { $store: store, global: { currentUser: { id: 'member-1' } } })
  store.state.login.isLogin = true
  const post = { id: 'p1', type: 1, title: 'old', auditStatus: 1 }
  const lists = [[], [], [post]]
  answer({
    'ask-bar/question/my-content-list': () => lists.shift(),
    'ask-bar/question/question': post,
    'ask-bar/question/update-question-app': { auditStatus: 1 },
  })
  const form = { title: 'old', content: asMarkup(''), contentTxt: '', topicIds: '' }
  await store.dispatch('setQuestion', form)
  const end = keepList({ rows: () => [contentRow(post)], remove: () => {} })
  await store.dispatch('editQuestion', { ...form, id: 'p1', title: 'new' })
  const ownPosts = async () => {
    const own = await store.dispatch('getFollowMyQuestionDatas', { start: 0, pageSize: 10 })
    return own.items.map((row) => rowDeeds.redone(row).question!.title)
  }
  expect(await ownPosts()).toEqual(['new'])

  // A back end that is up to date has the last word.
  lists.push([{ ...post, title: 'n**' }], [])
  expect(await ownPosts()).toEqual(['n**'])
  await store.dispatch('setAskStatus', { edit: 'delete', item: { id: 'p1', isDiscuss: false } })
  expect(await ownPosts()).toEqual([])
  end()
})
