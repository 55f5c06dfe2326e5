/*
 * Runs the comment actions on the real store against a back end that each test plays through
 * `answer`. The interceptor stands in for the network: it records every request in `sent`, then
 * returns what `answer` gives or fails when that throws. All tests share one store, and beforeEach
 * does not reset its comments, so each test first sets a list or opens an object of its own.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { type HttpRequest, HttpFailure, configureHttp } from '@/commons/network/http'
import { asMarkup } from '@/commons/html/plainText'
import { toastFailure } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import '../screenModules'
import { store } from '../store'
import type { CommentRecord, ReplyRecord } from './types'

// The rest of the module stays real. messageBox confirms at once, so a question put through it
// does not stop an action.
vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  toast: vi.fn(),
  toastFailure: vi.fn(),
  messageBox: vi.fn(() => Promise.resolve('confirm')),
}))

const sent: HttpRequest[] = []
/**
 * May return a promise, which the interceptor awaits; a test can hold an answer back that way.
 */
let answer: (request: HttpRequest) => unknown

/**
 * Written by member-2 unless told otherwise, so it is not an own comment of the signed-in
 * member-1.
 */
const comment = (id: number, more: Partial<CommentRecord> = {}): CommentRecord => ({
  id,
  memberId: 'member-2',
  memberName: '赵一帆',
  content: '好课',
  createTime: 1,
  ...more,
})

beforeEach(() => {
  sent.length = 0
  localStorage.clear()
  // This user has no fullName, so an answer without memberName leaves a comment without an author
  // to show.
  Object.assign(rootVm, { $store: store, global: { currentUser: { id: 'member-1' } } })
  store.state.login.isLogin = true
  answer = () => ({})
  configureHttp({
    intercept: async (request) => {
      sent.push(request)
      return { status: 200, ok: true, body: await answer(request) }
    },
  })
})

/**
 * A function, so that each call gives a fresh object to compare a used one with.
 */
const reply = () => ({
  content: asMarkup('谢谢'),
  commentId: '1',
  toMemberId: 'member-2',
  objectId: 'course-1',
  objectType: 1,
  title: '',
  toMemberName: '赵一帆',
  commentIndex: 0,
  currentUser: { id: 'member-1', fullName: '林晓' },
})

/**
 * isCommit starts as true, as in a box whose comment is on its way, so a test can see it being
 * reset.
 */
const box = (businessId: string) => ({
  commentText: '好课',
  businessId,
  businessType: 1,
  title: '',
  disabled: false,
  isCommit: true,
})

test('a reply that failed can be sent again as it is, and then finds its comment by id', async () => {
  store.commit('GET_COMMENT_LIST', [comment(1)])
  await store.dispatch('getCommentInfo', '1')
  const written = reply()
  answer = () => {
    throw new HttpFailure(500)
  }
  expect(await store.dispatch('commitReply', written)).toBe(false)
  // postReply takes the fields it does not send out of a copy. Were they deleted from the payload
  // itself, the second try would lack the names and the comment's place.
  expect(written).toEqual(reply())

  // Comment 1 now stands second while commentIndex still says 0, so only commentId leads to it.
  store.commit('GET_COMMENT_LIST', [comment(2), comment(1)])
  answer = () => ({ id: 9, memberId: 'member-1' })
  expect(await store.dispatch('commitReply', written)).toBe(true)
  const posts = sent.filter(({ method }) => method === 'POST')
  expect(posts).toHaveLength(2)
  expect(posts[1]!.body).not.toHaveProperty('currentUser')
  const [other, open] = store.state.comment.commentList
  expect(other!.replies).toBeUndefined()
  // The count was missing and so starts at 0: 0 + 1 - 0 gives 1. The author's name comes from
  // currentUser, as the answer has none.
  expect(open).toMatchObject({
    commentCount: 1,
    replies: [{ id: 9, memberName: '林晓', toMemberName: '赵一帆' }],
  })
})

test('one page at a time; the answer for an earlier object is dropped', async () => {
  // Keeps the answers back, so that the test can let them arrive in any order.
  const late: (() => void)[] = []
  answer = ({ params }) =>
    new Promise((resolve) => {
      const items = [comment(params!.businessId === 'a' ? 1 : 2)]
      late.push(() => resolve({ items, recordCount: 9 }))
    })
  const first = store.dispatch('getCommentList', { businessId: 'a', reload: true })
  await expect.poll(() => sent.length).toBe(1)
  // The page for the same object is still on its way, so this call must not send a second request.
  await store.dispatch('getCommentList', { businessId: 'a' })
  expect(sent).toHaveLength(1)

  const second = store.dispatch('getCommentList', { businessId: 'b', reload: true })
  await expect.poll(() => sent.length).toBe(2)
  // The answer for b arrives first and the one for a last. The late one must change neither the
  // list nor the page.
  late[1]!()
  late[0]!()
  await Promise.all([first, second])
  expect(store.state.comment).toMatchObject({ loading: false, page: 2, commentList: [{ id: 2 }] })
})

test('a new comment takes no place of the last one still to be loaded', async () => {
  const posted: CommentRecord[] = []
  const older = Array.from({ length: 9 }, (_, place) => comment(place + 1))
  answer = ({ url, params }) => {
    if (url.includes('judge')) return []
    // Only the reads carry params here, so what is left without them is the post.
    if (!params) {
      posted.push(comment(10))
      return comment(10)
    }
    // Newest first, 8 to a page. Before the post page 2 holds only comment 9; after it, page 1
    // holds 10 and 1 to 7, and page 2 holds 8 and 9.
    const all = [...posted, ...older]
    const end = Number(params.page) * 8
    return { items: all.slice(end - 8, end), recordCount: all.length }
  }
  await store.dispatch('getCommentList', { businessId: 'c', reload: true })
  await store.dispatch('commitComment', box('c'))
  const ids = () => store.state.comment.commentList.map(({ id }) => id)
  // An answer that is behind brings no second one.
  const [written] = posted.splice(0)
  // The back end has just lost sight of comment 10, so this page comes without it and the own rows
  // have to supply it, once.
  await store.dispatch('renewComments')
  expect(ids()).toEqual([10, 1, 2, 3, 4, 5, 6, 7, 8])
  posted.push(written!)
  // Page 2 now brings 8 and 9. Comment 8 is listed already, so only 9 may be added.
  await store.dispatch('getCommentList', { businessId: 'c' })
  expect(ids()).toEqual([10, 1, 2, 3, 4, 5, 6, 7, 8, 9])
})

test('a new comment without anyone to name as its author is not listed', async () => {
  store.commit('GET_COMMENT_LIST', [])
  // Neither this answer nor the current user has a name, so newComment returns undefined.
  answer = ({ url }) => (url.includes('judge') ? [] : { id: 5, memberId: 'member-1' })
  const written = box('b')
  await store.dispatch('judgeComment', written)
  expect(store.state.comment.commentList).toEqual([])
  // The comment was posted all the same, so the box is emptied as after any success.
  expect(written).toMatchObject({ commentText: '', disabled: true, isCommit: false })
})

test('a short discussion has what is new after each absence, though its end was read meanwhile', async () => {
  const all = [comment(1), comment(2)]
  // Every page after the first is empty, so the end of the list is reached at once.
  answer = ({ params }) => (params?.page === 1 ? [...all] : [])
  await store.dispatch('getCommentList', { businessId: 'short', reload: true })
  for (const id of [3, 4, 5]) {
    // Each round puts one comment on top and then asks for more, which must not keep the next
    // round from seeing what is new.
    all.unshift(comment(id))
    await store.dispatch('renewComments')
    await store.dispatch('getCommentList', { businessId: 'short' })
  }
  expect(store.state.comment.commentList.map(({ id }) => id)).toEqual([5, 4, 3, 1, 2])
})

test('a reply that is deleted after an absence takes none with it that came meanwhile', async () => {
  const replies = [comment(21)]
  // The array is copied, or the push below could reach the store without a read.
  answer = ({ method }) => (method === 'GET' ? [comment(1, { replies: [...replies] })] : {})
  await store.dispatch('getCommentList', { businessId: 'replies', reload: true })
  await store.dispatch('getCommentInfo', 1)
  // Reply 22 comes after the comment was opened, so the copy in commentInfo was made without it.
  replies.push(comment(22))
  await store.dispatch('renewComments', 1)
  // Taking 21 out of an outdated set of replies would drop 22 as well.
  await store.dispatch('delReply', 21)
  expect(store.state.comment.commentList[0]!.replies!.map(({ id }) => id)).toEqual([22])
})

test('after an absence new comments come in, and nothing that is read or answered goes', async () => {
  const all = Array.from({ length: 10 }, (_, place) => comment(place + 1))
  answer = ({ params }) => {
    const end = Number(params?.page) * 8
    return { items: all.slice(end - 8, end), recordCount: all.length }
  }
  const ids = () => store.state.comment.commentList.map(({ id }) => id)
  await store.dispatch('getCommentList', { businessId: 'back', reload: true })
  for (const id of [11, 12]) {
    all.unshift(comment(id))
    await store.dispatch('renewComments')
  }
  // Eight comments were loaded and each of the two rounds added one on top, so 7 and 8 stay
  // although the first page now ends at 6.
  expect(ids()).toEqual([12, 11, 1, 2, 3, 4, 5, 6, 7, 8])
  // Page 2 of the twelve holds 7 to 10, of which 7 and 8 are listed already.
  await store.dispatch('getCommentList', { businessId: 'back' })
  expect(ids()).toEqual([12, 11, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10])

  await store.dispatch('getCommentList', { businessId: 'back', reload: true })
  // The back end keeps only comment 12. The seven others that were loaded must stay in the list.
  all.length = 1
  await store.dispatch('renewComments', 1)
  expect(ids()).toContain(1)
  answer = () => {
    throw new HttpFailure(0)
  }
  // A failed read leaves the list as it was, with all eight.
  await store.dispatch('renewComments')
  expect(ids()).toHaveLength(8)
  answer = () => {
    // The member praises while the read is on its way. The answer knows nothing of it and must not
    // undo it.
    store.state.comment.commentList[0]!.praiseId = 5
    return all
  }
  await store.dispatch('renewComments')
  expect(store.state.comment.commentList[0]!.praiseId).toBe(5)
})

test('the same words to another member are another reply', async () => {
  Object.assign(rootVm, { $store: store })
  store.state.login.isLogin = true
  const replies: ReplyRecord[] = []
  store.commit('GET_COMMENT_LIST', [comment(1)])
  let isBroken = true
  answer = ({ method, body }) => {
    const own = comment(replies.length + 10, { memberId: 'member-1' })
    // Stored with the posted body, and so with its toMemberId, before the answer is lost below.
    // The first reply has therefore arrived although its dispatch resolves with false.
    if (method === 'POST') replies.push({ ...own, ...(body as object) })
    if (isBroken) throw new HttpFailure(0)
    return method === 'POST' ? replies.at(-1) : [comment(1, { replies })]
  }
  expect(await store.dispatch('commitReply', reply())).toBe(false)
  isBroken = false
  // Only the receiver differs. If it did not count, this reply would be taken for the first one
  // and never posted.
  await store.dispatch('commitReply', { ...reply(), toMemberId: 'member-3' })
  expect(replies.map(({ toMemberId }) => toMemberId)).toEqual(['member-2', 'member-3'])
})

test('a comment that others have pushed far down is not gone', async () => {
  store.commit('COMMENT_SET_BUSINESS', 'busy')
  store.commit('GET_COMMENT_LIST', [comment(1)])
  // Ids run from 60 down to 1, so comment 1 is the very last, at place 59: page 8 when 8 go to a
  // page.
  const all = Array.from({ length: 60 }, (_, place) => comment(60 - place))
  answer = ({ method, params }) => {
    // The answer to the deletion is lost, so whether the comment is gone can only be learned by
    // reading.
    if (method === 'DELETE') throw new HttpFailure(0)
    const [page, size] = [Number(params!.page), Number(params!.pageSize)]
    return { items: all.slice((page - 1) * size, page * size), recordCount: all.length }
  }
  // The mock is shared by all tests, so earlier calls must not count towards the one expected
  // below.
  vi.mocked(toastFailure).mockClear()
  void store.dispatch('delComment', 1)
  await expect.poll(() => vi.mocked(toastFailure).mock.calls, { timeout: 4000 }).toHaveLength(1)
  // Missing from the newest comments is no proof of deletion, so the comment stays and the member
  // is told of the failure.
  expect(store.state.comment.commentList).toHaveLength(1)
})

test('a lost comment is not taken for an older one with the same words', async () => {
  Object.assign(rootVm, { $store: store })
  store.state.login.isLogin = true
  answer = () => {
    throw new HttpFailure(500)
  }
  // This load fails, so the list cannot show which comments were there before the post.
  await store.dispatch('getCommentList', { businessId: 'daily', reload: true })
  answer = ({ url, method }) => {
    if (url.includes('judge')) return []
    if (method === 'POST') throw new HttpFailure(0)
    // An older comment by the same member with the same words. postOnce reads it before posting
    // and so knows its id, and does not take it for the lost one.
    return { items: [comment(1, { memberId: 'member-1' })], recordCount: 1 }
  }
  const written = box('daily')
  await store.dispatch('judgeComment', written)
  // The text is cleared only after success, so its presence shows that the post counted as failed.
  expect(written.commentText).toBe('好课')
})

test('behind a first page that was lost, an own comment is not the whole list', async () => {
  const all = Array.from({ length: 3 }, (_, place) => comment(place + 1))
  let isLost = true
  answer = ({ url, method }) => {
    if (url.includes('judge')) return []
    // The post answers with comment 1, which the later page holds too, so it must not be listed
    // twice.
    if (method === 'POST') return all[0]
    if (isLost) throw new HttpFailure(502)
    return { items: all, recordCount: 3 }
  }
  await store.dispatch('getCommentList', { businessId: 'lost', reload: true })
  // With a count of 0, the one own comment could pass for a complete list and keep the first page
  // from being asked for again.
  store.commit('CHANGE_RECORD_COUNT', 0)
  await store.dispatch('judgeComment', { ...box('lost'), commentText: '第一次' })
  expect(store.state.comment.commentList).toHaveLength(1)
  isLost = false
  await store.dispatch('getCommentList', { businessId: 'lost' })
  // All three are there once: the own comment and the two that had not been loaded.
  expect(store.state.comment.commentList).toHaveLength(3)
})
