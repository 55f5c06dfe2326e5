/*
 * Checks and posts comments and replies. judgeComment and judgeReply ask the back end about the
 * text first and dispatch commitComment or commitReply only when it has no objection. Both post
 * through postOnce, which can recognise a remark that has already arrived. What needs no review is
 * noted in the own rows and committed to the list. Failures are caught and told to the member
 * here, so callers see only the flags of the box or the result.
 */
import commentAPI from '@/api/comment'
import { asMarkup } from '@/commons/html/plainText'
import { toast } from '@/commons/screen/feedback'
import { http } from '@/commons/network/http'
import { texts } from '@/i18n'
import { masked } from '../masked'
import { type Listed, listOf, sameId } from '../records'
import type { Context } from '../types'
import { askPage } from './askPage'
import { ownComments, ownReplies } from './ownWords'
import { postOnce } from './postOnce'
import { type Posted, awaitsReview, newComment, remarkOf } from './posted'
import type { CommentState } from './store'
import { tellFailure } from './tellFailure'
import type { CommentBox, CommentRecord, ReplyPayload, ReplyRecord } from './types'

type CommentContext = Context<CommentState>

/** Resolves with true when the text may be posted; else the member has been told why not. */
async function isClean(
  context: CommentContext,
  text: string,
  position: 'middle' | 'bottom',
): Promise<boolean> {
  // A failed request rejects and is left to the callers, so it is never taken for an empty list of
  // words.
  const words = listOf(
    await masked(context, () => http.ask<Listed<string>>(commentAPI.judgeUrl, { text })),
  )
  if (words.length === 0) return true
  const { commitCommentAuditTips } = texts.componentsStrings
  // The replacement is a function because replace would read signs such as `$&` in a plain string
  // as patterns.
  void toast(
    commitCommentAuditTips.replace('{0}', () => words.join(',')),
    2000,
    position,
  )
  return false
}

const sayPosted = (posted: Posted, position: 'middle' | 'bottom') => {
  const { commitCommentAuditStatus, commitCommentSuccess } = texts.componentsStrings
  const message = awaitsReview(posted) ? commitCommentAuditStatus : commitCommentSuccess
  void toast(message, 2000, position)
}

export async function judgeComment(context: CommentContext, box: CommentBox): Promise<void> {
  try {
    if (!(await isClean(context, box.commentText, 'middle'))) return
  } catch (failure) {
    // Opens the box again with its text kept, so that the member can try once more.
    box.disabled = false
    box.isCommit = false
    void tellFailure(failure, texts.componentsStrings.commitCommentFailed)
    return
  }
  // Outside the try, since commitComment catches and tells a failed post itself.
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
    // The list counts as shown only when it belongs to this object and its first page is in, which
    // leaves page at 2 or more. Otherwise postOnce reads the first page before it posts, to know
    // which comments with the same words are older.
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
  const { state, commit } = context
  // Checked after the post, because the member may have opened another object meanwhile. While no
  // object is set, the list is taken to be the right one.
  const isListed = state.businessId === undefined || sameId(businessId, state.businessId)
  // A list that was opened meanwhile may have it.
  const isNew = !state.commentList.some(({ id }) => sameId(id, posted.id))
  // Undefined for a comment that awaits review or has no author's name. The member is still told
  // that it was posted, but it is not listed.
  const comment = newComment(posted, content)
  if (comment && isListed && isNew) {
    // Noted so that upToDate can put the comment back when a later read of the first page lacks
    // it.
    ownComments.noteWritten(businessId, comment)
    commit('COMMIT_COMMENT', comment)
  }
  sayPosted(posted, 'middle')
  // Reached only after success. After a failure the text stays and the box is enabled.
  box.commentText = ''
  box.disabled = true
  box.isCommit = false
}

/** Resolves with whether the reply was sent. */
export async function judgeReply(context: CommentContext, reply: ReplyPayload): Promise<boolean> {
  try {
    // Judges commentText when there is any, and otherwise the content that will be sent.
    if (!(await isClean(context, reply.commentText || reply.content, 'bottom'))) return false
  } catch (failure) {
    void tellFailure(failure, texts.componentsStrings.commitCommentFailed)
    return false
  }
  return context.dispatch('commitReply', reply)
}

/**
 * Resolves with true for a reply under review as well: it was sent, though nothing is added to the
 * list yet.
 */
export async function commitReply(context: CommentContext, reply: ReplyPayload): Promise<boolean> {
  const posted = await postReply(context, reply)
  if (!posted) return false
  if (!awaitsReview(posted)) {
    const { commentIndex, commentId } = reply
    const item = replyOf(posted, reply)
    ownReplies.noteWritten(commentId, item)
    // The mutation finds the comment by commentId, as commentIndex may be out of date once the
    // list has changed.
    context.commit('COMMIT_REPLY', { commentIndex, commentId, item })
  }
  return true
}

/** For screens with lists of their own: resolves with what to add to them. */
export async function commitReplyMatch(
  context: CommentContext,
  reply: ReplyPayload,
): Promise<{ commentIndex: number | undefined; item: ReplyRecord } | undefined> {
  // Undefined covers both a failure and a pending review; postReply has told the member which. The
  // store's list and the own rows stay untouched.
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
  // Without ext the object's id alone selects the comments. With it, the type and ext must go
  // along, or the read would ask for another set.
  const about = { businessId, ...(ext !== undefined && { businessType, ext }) }
  const place = commentList.findIndex(({ id }) => sameId(id, reply.commentId))
  /** The same words may have gone to another member. */
  const repliesIn = (comments: CommentRecord[]) =>
    listOf(comments.find(({ id }) => sameId(id, reply.commentId))?.replies).filter(
      ({ toMemberId }) => !toMemberId || sameId(toMemberId, reply.toMemberId),
    )
  try {
    // The page on which the comment stands by its place in the list: with 8 to a page, places 0 to
    // 7 give page 1 and place 8 gives page 2. A comment that is not listed has place -1, which is
    // raised to 0, so page 1 is read.
    const page = Math.floor(Math.max(place, 0) / pagesize) + 1
    // The receiver is part of what the reply is about, so the same words to another member count
    // as a new reply.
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

/**
 * The receiver's name falls back on the one from the screen when the answer has none.
 */
const replyOf = (posted: Posted, reply: ReplyPayload): ReplyRecord => ({
  ...remarkOf(posted, reply.content, reply.currentUser),
  parentId: posted.parentId,
  praiseCount: posted.praiseCount,
  toMemberId: posted.toMemberId,
  toMemberName: posted.toMemberName || reply.toMemberName,
})
