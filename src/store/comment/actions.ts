import commentAPI from '@/api/comment'
import { addressOf } from '../addressOf'
import { toast } from '@/commons/screen/feedback'
import { UnknownOutcome, http } from '@/commons/network/http'
import { texts } from '@/i18n'
import { latest } from '../latest'
import { masked } from '../masked'
import type { Context } from '../types'
import { settled } from '../settled'
import { askPage } from './askPage'
import { ownComments, ownReplies, upToDate } from './ownWords'
import type { CommentState } from './store'
import { tellFailure } from './tellFailure'
import type { CommentRecord, Filed, Remark } from './types'
import { allPages } from '../allPages'
import { type Id, type Listed, listOf, newRows, readPage, sameId } from '../records'

type CommentContext = Context<CommentState>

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
  const isBegun = state.page > 1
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
    const read = upToDate(businessId, items, !isBegun)
    const comments = [...state.commentList, ...newRows(state.commentList, read)]
    commit('CHANGE_RECORD_COUNT', isLast ? comments.length : Infinity)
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

/**
 * After an absence: new comments come in, and no row that was there goes, unless the discussion is without it. A list of
 * several pages keeps the reader's place. `open` must stay: somebody may be answering it.
 */
export async function renewComments(context: CommentContext, open?: Id): Promise<void> {
  const { state, commit } = context
  const { businessId, filed, commentList, page, pagesize } = state
  if (businessId === undefined || state.loading) return
  if (page > 2 && commentList.length > pagesize) return
  const known = JSON.stringify(commentList)
  const fresh = await askPage({ businessId, ...filed }, 1, pagesize).catch(() => undefined)
  // What the member has done meanwhile is newer.
  if (!fresh || state.loading || JSON.stringify(state.commentList) !== known) return
  const newest = upToDate(businessId, fresh, true)
  const pushedDown = fresh.length < pagesize ? [] : newRows(newest, commentList)
  const comments = [...newest, ...pushedDown]
  if (open !== undefined && !comments.some(({ id }) => sameId(id, open))) return
  await takeComments(context, { businessId, filed, comments })
  // The next scroll to the end brings what follows, if anything does.
  commit('CHANGE_COMMENT_PAGE', 2)
  commit('CHANGE_RECORD_COUNT', Infinity)
  if (open !== undefined) commit('GET_COMMENT_INFO', open)
}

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
  const address = addressOf(commentAPI.delComment, id)
  const isDeleted = await remove(context, address, id, (comment) => sameId(comment.id, id))
  if (!isDeleted) return new Promise(() => {})
  const { state, commit } = context
  ownComments.noteDeleted(id)
  const left = state.commentList.filter((comment) => !sameId(comment.id, id))
  commit('GET_COMMENT_LIST', left)
  // Everything behind it moved up a place: the page that lost one is read again.
  commit('CHANGE_COMMENT_PAGE', Math.floor(left.length / state.pagesize) + 1)
}

export async function delReply(context: CommentContext, id: Id): Promise<void> {
  const { commentInfo } = context.state
  const address = addressOf(commentAPI.delReply, id)
  const hasIt = ({ replies }: CommentRecord) => listOf(replies).some((one) => sameId(one.id, id))
  if (!(await remove(context, address, commentInfo.id, hasIt))) return
  ownReplies.noteDeleted(id)
  const { replies = [] } = context.state.commentInfo
  context.commit(
    'SET_COMMIT_REPLY',
    replies.filter((reply) => !sameId(reply.id, id)),
  )
}
