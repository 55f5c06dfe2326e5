import commentAPI from '@/api/comment'
import { type Markup, asMarkup } from '@/commons/html/plainText'
import { HeldBack, toast, toastFailure } from '@/commons/screen/feedback'
import { type ErrorBody, SessionOver, UnknownOutcome, http } from '@/commons/network/http'
import { type CurrentUser, rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import { latest } from '../latest'
import { masked } from '../masked'
import type { Context } from '../types'
import { settled } from '../settled'
import { commentOf } from './commentOf'
import { postOnce } from './postOnce'
import type { CommentState } from './store'
import type { CommentBox, CommentRecord, Filed, Remark, ReplyPayload, ReplyRecord } from './types'
import { allPages } from '../allPages'
import { type Id, type Listed, listOf, newRows, readPage, sameId } from '../records'

type CommentContext = Context<CommentState>

async function tellFailure(failure: unknown, otherwise: string): Promise<void> {
  const isToldByItself = failure instanceof HeldBack || failure instanceof UnknownOutcome
  if (isToldByItself || failure instanceof SessionOver) return toastFailure(failure)
  await toast((failure as { body?: ErrorBody }).body?.message || otherwise)
}

/** Loads the next page; the first one with `reload`, and for another object than the last. */
export async function getCommentList(
  { state, commit }: CommentContext,
  { businessId, reload, ...filed }: Filed & { businessId: Id; reload?: boolean },
): Promise<void> {
  if (reload || !sameId(businessId, state.businessId)) {
    commit('COMMENT_SET_BUSINESS', businessId)
    commit('COMMENT_SET_FILED', filed)
    commit('CHANGE_COMMENT_PAGE', 1)
    commit('GET_COMMENT_LIST', [])
  } else if (state.loading) return
  // A comment of one's own may stand there before any page has come.
  const isBegun = state.page > 1 && state.recordCount > 0
  const hasMore = !isBegun || state.commentList.length < state.recordCount
  if (!hasMore) return

  const isWanted = latest('comments')
  commit('CHANGE_LOADING', true)
  commit('COMMENT_LOAD_FAILED', false)
  try {
    const wanted = { page: state.page, pageSize: state.pagesize }
    const reply = await http.get<Listed<CommentRecord> & { recordCount?: number }>(
      commentAPI.commentListUrl,
      { businessId, ...filed, ...wanted },
    )
    if (!isWanted()) return
    const { items, isLast } = readPage(reply, wanted)
    const comments = [...state.commentList, ...newRows(state.commentList, items.map(commentOf))]
    // Not every back end counts them.
    const total = reply.recordCount || Infinity
    commit('CHANGE_RECORD_COUNT', isLast ? comments.length : total)
    commit('GET_COMMENT_LIST', comments)
    commit('CHANGE_COMMENT_PAGE', state.page + 1)
  } catch {
    if (isWanted()) commit('COMMENT_LOAD_FAILED', true)
  } finally {
    if (isWanted()) commit('CHANGE_LOADING', false)
  }
}

interface Known {
  businessId: Id
  filed: Filed
  comments: CommentRecord[]
}

/** Takes what a screen has read for itself: each of these opens without being looked for. */
export function takeComments(
  { commit }: CommentContext,
  { businessId, filed, comments }: Known,
): Promise<void> {
  // What is on its way belongs to another list.
  latest('comments')
  commit('CHANGE_LOADING', false)
  commit('COMMENT_LOAD_FAILED', false)
  commit('COMMENT_SET_BUSINESS', businessId)
  commit('COMMENT_SET_FILED', filed)
  commit('CHANGE_COMMENT_PAGE', 1)
  commit('GET_COMMENT_LIST', [...comments])
  return Promise.resolve()
}

/** Resolves with true when the text may be posted; else the member has been told why not. */
async function isClean(
  context: CommentContext,
  text: string,
  position: 'middle' | 'bottom',
): Promise<boolean> {
  const words = listOf(
    await masked(context, () => http.ask<Listed<string>>(commentAPI.judgeUrl, { text })),
  )
  if (words.length === 0) return true
  const { commitCommentAuditTips } = texts.componentsStrings
  void toast(
    commitCommentAuditTips.replace('{0}', () => words.join(',')),
    2000,
    position,
  )
  return false
}

/** What the back end answers to a new comment or reply. */
type Posted = Partial<ReplyRecord> &
  Pick<ReplyRecord, 'id' | 'memberId'> & { auditStatus?: unknown }

const awaitsReview = ({ auditStatus }: Posted) => String(auditStatus) === '0'

const sayPosted = (posted: Posted, position: 'middle' | 'bottom') => {
  const { commitCommentAuditStatus, commitCommentSuccess } = texts.componentsStrings
  const message = awaitsReview(posted) ? commitCommentAuditStatus : commitCommentSuccess
  void toast(message, 2000, position)
}

const askPage = (
  about: Filed & { businessId: Id },
  page: number,
  pageSize: number,
): Promise<CommentRecord[]> =>
  http
    .get<Listed<CommentRecord>>(commentAPI.commentListUrl, { ...about, page, pageSize })
    .then(listOf)

/** What comments and replies take from the answer, and from their author where it lacks that. */
const remarkOf = (posted: Posted, text: Markup, author?: CurrentUser) => ({
  id: posted.id,
  memberId: posted.memberId,
  memberName: posted.memberName || author?.fullName || '',
  avatarId: posted.avatarId || author?.headPortraitPath || '',
  content: posted.content ?? text,
  createTime: Date.now(),
  praiseId: posted.praiseId ?? '',
})

export async function judgeComment(context: CommentContext, box: CommentBox): Promise<void> {
  try {
    if (!(await isClean(context, box.commentText, 'middle'))) return
  } catch (failure) {
    box.disabled = false
    box.isCommit = false
    void tellFailure(failure, texts.componentsStrings.commitCommentFailed)
    return
  }
  await context.dispatch('commitComment', box)
}

export async function commitComment(context: CommentContext, box: CommentBox): Promise<void> {
  const { commentText, businessId, businessType, title, isWanted } = box
  const content = asMarkup(commentText)
  const form = { content, businessId, businessType, title, available: true }
  let posted: Posted
  try {
    const { state } = context
    // An empty list may only be on its way.
    const isLoaded = sameId(businessId, state.businessId) && state.page > 1
    posted = await postOnce<Posted>({
      about: [businessType, businessId],
      content,
      ...(isLoaded && { shown: state.commentList }),
      read: () => masked(context, () => askPage({ businessId }, 1, state.pagesize), isWanted),
      post: (requestId) =>
        masked(
          context,
          () => http.post(commentAPI.commitCommentUrl, { ...form, requestId }),
          isWanted,
        ),
    })
  } catch (failure) {
    void tellFailure(failure, texts.componentsStrings.commitCommentFailed)
    box.disabled = false
    box.isCommit = false
    return
  }
  box.cb?.()
  const written = remarkOf(posted, content, rootVm.global.currentUser)
  const { state, commit } = context
  const isListed = state.businessId === undefined || sameId(businessId, state.businessId)
  // A list that was opened meanwhile may have it.
  const isNew = !state.commentList.some(({ id }) => sameId(id, posted.id))
  if (!awaitsReview(posted) && isListed && isNew && written.memberName) {
    commit('COMMIT_COMMENT', { ...written, praiseCount: 0, commentCount: 0, replies: [] })
    // Or the list would count as whole one comment too early.
    commit('CHANGE_RECORD_COUNT', state.recordCount + 1)
  }
  sayPosted(posted, 'middle')
  box.commentText = ''
  box.disabled = true
  box.isCommit = false
}

/** Resolves with whether the reply was sent. */
export async function judgeReply(context: CommentContext, reply: ReplyPayload): Promise<boolean> {
  try {
    if (!(await isClean(context, reply.commentText || reply.content, 'bottom'))) return false
  } catch (failure) {
    void tellFailure(failure, texts.componentsStrings.commitCommentFailed)
    return false
  }
  return context.dispatch('commitReply', reply)
}

export async function commitReply(context: CommentContext, reply: ReplyPayload): Promise<boolean> {
  const posted = await postReply(context, reply)
  if (!posted) return false
  if (!awaitsReview(posted)) {
    const { commentIndex, commentId } = reply
    context.commit('COMMIT_REPLY', { commentIndex, commentId, item: replyOf(posted, reply) })
  }
  return true
}

/** For screens with lists of their own: resolves with what to add to them. */
export async function commitReplyMatch(
  context: CommentContext,
  reply: ReplyPayload,
): Promise<{ commentIndex: number | undefined; item: ReplyRecord } | undefined> {
  const posted = await postReply(context, reply)
  if (!posted || awaitsReview(posted)) return undefined
  return { commentIndex: reply.commentIndex, item: replyOf(posted, reply) }
}

async function postReply(
  context: CommentContext,
  reply: ReplyPayload,
): Promise<Posted | undefined> {
  // A copy: the caller may send the same reply again.
  const {
    commentText: _text,
    toMemberName: _name,
    commentIndex: _index,
    currentUser: _user,
    isWanted,
    ...form
  } = reply
  const { commentList, pagesize } = context.state
  const { objectId: businessId, objectType: businessType, ext } = reply
  const about = { businessId, ...(ext !== undefined && { businessType, ext }) }
  const place = commentList.findIndex(({ id }) => sameId(id, reply.commentId))
  /** The same words may have gone to another member. */
  const repliesIn = (comments: CommentRecord[]) =>
    listOf(comments.find(({ id }) => sameId(id, reply.commentId))?.replies).filter(
      ({ toMemberId }) => !toMemberId || sameId(toMemberId, reply.toMemberId),
    )
  try {
    const page = Math.floor(Math.max(place, 0) / pagesize) + 1
    const posted = await postOnce<Posted>({
      about: ['reply', reply.commentId, reply.toMemberId],
      content: reply.content,
      ...(place >= 0 && { shown: repliesIn(commentList) }),
      read: async () =>
        repliesIn(await masked(context, () => askPage(about, page, pagesize), isWanted)),
      post: (requestId) =>
        masked(
          context,
          () => http.post(commentAPI.commitCommentReplyUrl, { ...form, requestId }),
          isWanted,
        ),
    })
    sayPosted(posted, 'bottom')
    return posted
  } catch (failure) {
    void tellFailure(failure, texts.componentsStrings.commitCommentFailed)
    return undefined
  }
}

const replyOf = (posted: Posted, reply: ReplyPayload): ReplyRecord => ({
  ...remarkOf(posted, reply.content, reply.currentUser),
  parentId: posted.parentId,
  praiseCount: posted.praiseCount,
  toMemberId: posted.toMemberId,
  toMemberName: posted.toMemberName || reply.toMemberName,
})

/** The pages on which a listed comment stands now: new ones may have pushed it down since. */
async function askAround(
  about: Filed & { businessId: Id },
  place: number,
  size: number,
): Promise<CommentRecord[]> {
  const page = Math.floor(place / size) + 1
  const pages = [page, page + 1].map((one) => askPage(about, one, size))
  return (await Promise.all(pages)).flat()
}

/** The member's own praise of a comment or reply, as the back end has it now. Rejects where that can't be told. */
export async function findPraise(
  { state }: CommentContext,
  { id, isReply }: { id: Id; isReply: boolean },
): Promise<Id | undefined> {
  const { businessId, filed, commentList, pagesize } = state
  const remarksOf = (comment: CommentRecord): Remark[] =>
    isReply ? listOf(comment.replies) : [comment]
  const isIt = (remark: Remark) => sameId(remark.id, id)
  const place = commentList.findIndex((comment) => remarksOf(comment).some(isIt))
  if (businessId === undefined || place < 0) throw new UnknownOutcome()

  const comments = await askAround({ businessId, ...filed }, place, pagesize)
  const found = comments.flatMap(remarksOf).find(isIt)
  if (!found) throw new UnknownOutcome()
  return found.praiseId || undefined
}

/** Deletes a comment, or one of its replies: `isIn` finds that in the comments. */
async function remove(
  context: CommentContext,
  address: string,
  commentId: Id | undefined,
  isIn: (comment: CommentRecord) => boolean,
): Promise<boolean> {
  const { commitCommentDelSuccess, commitCommentDelFailed } = texts.componentsStrings
  const { businessId, filed, commentList } = context.state
  const isListed = commentList.some(({ id }) => sameId(id, commentId))

  /** New ones may have pushed it down by any number of pages. */
  async function isGone(): Promise<boolean> {
    if (businessId === undefined || !isListed) throw new UnknownOutcome()
    const comments = await masked(context, () =>
      allPages<CommentRecord>((wanted) =>
        http.get(commentAPI.commentListUrl, { businessId, ...filed, ...wanted }),
      ),
    )
    return !comments.some(isIn)
  }
  try {
    await settled(() => masked(context, () => http.delete(address)), isGone)
  } catch (failure) {
    void tellFailure(failure, commitCommentDelFailed)
    return false
  }
  void toast(commitCommentDelSuccess, 2000, 'middle')
  return true
}

/** Resolves only after a deletion that worked: callers go on from there. */
export async function delComment(context: CommentContext, id: Id): Promise<void> {
  const address = `${commentAPI.delComment}/${id}`
  const isDeleted = await remove(context, address, id, (comment) => sameId(comment.id, id))
  if (!isDeleted) return new Promise(() => {})
  const { state, commit } = context
  const left = state.commentList.filter((comment) => !sameId(comment.id, id))
  commit('GET_COMMENT_LIST', left)
  // Everything behind it moved up a place: the page that lost one is read again.
  commit('CHANGE_COMMENT_PAGE', Math.floor(left.length / state.pagesize) + 1)
}

export async function delReply(context: CommentContext, id: Id): Promise<void> {
  const { commentInfo } = context.state
  const address = `${commentAPI.delReply}/${id}`
  const hasIt = ({ replies }: CommentRecord) => listOf(replies).some((one) => sameId(one.id, id))
  if (!(await remove(context, address, commentInfo.id, hasIt))) return
  const { replies = [] } = context.state.commentInfo
  context.commit(
    'SET_COMMIT_REPLY',
    replies.filter((reply) => !sameId(reply.id, id)),
  )
}
