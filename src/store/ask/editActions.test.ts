import { beforeEach, expect, test } from 'vitest'
import { answer } from '../../../tests/backEnd'
import '../screenModules'
import { store } from '../store'
import { keepList } from './lists'
import type { Discussion, FeedItem, Post } from './records'
import { contentRow, discussionRow } from './rows'

/**
 * The empty praise record is needed: a bare post without one is passed over when it is praised.
 */
const post = (id: string, more: Partial<Post> = {}): Post => ({
  id,
  type: 1,
  auditStatus: 1,
  status: 0,
  praiseNum: 3,
  discussNum: 1,
  praise: { id: null },
  ...more,
})
const discussion = (id: string): Discussion => ({
  id,
  auditStatus: 1,
  praiseNum: 0,
  replyNum: 0,
  praise: { id: null },
})

let feed: FeedItem[]
beforeEach(() => {
  store.commit('SHOW_ASK_LIST', {
    name: 'askMessageDatasAll',
    rows: [contentRow(post('1')), discussionRow(discussion('1')), contentRow(post('2'))],
  })
  // Read back from the store, so that edits made in place show up in this variable.
  feed = store.state.ask.askMessageDatasAll as FeedItem[]
})

test('a row is found by itself, also after the list has moved on, and in every list', async () => {
  // With replyNum null the bare record still counts as a post, so the edit for post 2 reaches it.
  const details = { ...post('2'), replyNum: null }
  // Adds a list outside the store's state. The end() below takes it away again, or later tests
  // would edit it too.
  const end = keepList({ rows: () => [details], remove() {} })
  feed.unshift(contentRow(post('new')))
  // A number here, a string in the rows: ids are compared by sameId, not by type.
  const item = { id: 2, isDiscuss: false }
  await store.dispatch('setAskStatus', {
    itemsName: 'askMessageDatasAll',
    edit: 'zan',
    item,
    id: 'p1',
    userId: 'm1',
  })
  // The answer to a second tap.
  await store.dispatch('setAskStatus', {
    itemsName: 'askMessageDatasAll',
    edit: 'zan',
    item,
    id: 'p1',
    userId: 'm1',
  })
  // In order: the new post, post 1, discussion 1, post 2. Only the last went from 3 to 4, and the
  // second tap added nothing.
  expect(feed.map(({ question, discuss }) => (discuss ?? question)!.praiseNum)).toEqual([
    3, 3, 0, 4,
  ])
  expect(details).toMatchObject({ praiseNum: 4, praise: { id: 'p1', createMemberId: 'm1' } })
  end()
})

test('a discussion with the id of a post is another thing', async () => {
  await store.dispatch('setAskStatus', {
    edit: 'delete',
    item: { id: '1', isDiscuss: true },
    itemsName: 'askMessageDatasAll',
  })
  // Post 1 is still there though discussion 1 is gone, as the kind is compared along with the id.
  expect(feed.map(({ businessType, id }) => [businessType, id])).toEqual([
    [1, '1'],
    [1, '2'],
  ])
})

test('by its place, as the parts of the client do that know no more', async () => {
  const first = { itemsName: 'askMessageDatasAll', index: 0 } as const
  await store.dispatch('setAskStatus', { ...first, edit: 'close' })
  expect(feed[0]!.question!.status).toBe(1)
  await store.dispatch('setAskStatus', { ...first, edit: 'active' })
  // In a feed row an opened post gets 2, not the 0 it began with.
  expect(feed[0]!.question!.status).toBe(2)
  await store.dispatch('setAskReleaseStatus', { ...first, edit: 'release' })
  await store.dispatch('setAskReleaseStatus', { ...first, index: 1, edit: 'release' })
  // No row stands at 9, so nothing is deleted and the length stays 3.
  await store.dispatch('setAskStatus', { ...first, index: 9, edit: 'delete' })
  expect([feed[0]!.question!.discussNum, feed[1]!.discuss!.replyNum, feed.length]).toEqual([
    2, 1, 3,
  ])
})

test('a topic that is followed on its page is followed where it was recommended', async () => {
  const topic = { id: 7, name: 'safety' }
  // A card in the feed that holds topics instead of a post. Its topic has the id as a string, the
  // followed one as a number.
  const card = { askMessageDatasAllType: true, index: 0, items: [{ ...topic, id: '7' }] }
  store.commit('SHOW_ASK_LIST', { name: 'askMessageDatasAll', rows: [card] })
  await store.dispatch('setAskTopicFollowStatus', { topic, edit: 'add', id: 'f1' })
  expect(store.state.ask.askMessageDatasAll).toMatchObject([
    { items: [{ attention: { id: 'f1' }, isAttention: true }] },
  ])
})

test('topics of a type that was left stay away', async () => {
  let release = () => {}
  answer({
    'ask-bar/topic/type': ({ typeId }: { typeId: string }) => {
      const items = [{ id: typeId, name: typeId }]
      // The type 'old' is answered only once release is called, after 'new' has filled the list.
      return typeId === 'new' ? items : new Promise((ready) => (release = () => ready(items)))
    },
  })
  const slice = { start: 0, pageSize: 20 }
  const late = store.dispatch('getTopicSquareListDatas', { id: 'old', ...slice })
  await store.dispatch('getTopicSquareListDatas', { id: 'new', ...slice })
  release()
  await late
  expect(store.state.ask.topicList).toMatchObject([{ id: 'new' }])
})

test('a topic that newer ones have pushed to the next page comes once', async () => {
  const topics = [
    ['a', 'b'],
    ['b', 'c'],
  ].map((ids) => ids.map((id) => ({ id, name: id })))
  // A start of 0 gives the first pair and a start of 2 the second, so b comes in both.
  answer({ 'ask-bar/topic/type': ({ start }: { start: number }) => topics[start / 2] })
  for (const start of [0, 2])
    await store.dispatch('getTopicSquareListDatas', { id: '', start, pageSize: 2 })
  expect(store.state.ask.topicList.map(({ id }) => id)).toEqual(['a', 'b', 'c'])
})
