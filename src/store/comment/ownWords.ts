/*
 * Remembers what the member wrote and deleted, and lays it over pages read later, so that an
 * answer that is behind neither hides new words nor brings deleted ones back.
 */
import { createOwnRows } from '../own/ownRows'
import { type Id, listOf } from '../records'
import type { CommentRecord, ReplyRecord } from './types'

export const ownComments = createOwnRows<CommentRecord>('comment')
export const ownReplies = createOwnRows<ReplyRecord>('reply')

/** A page as it was read, with the member's latest words. */
export function upToDate(businessId: Id, page: CommentRecord[], isFirst: boolean): CommentRecord[] {
  const isPinned = ({ topStatus }: CommentRecord) => topStatus === 1
  // Later pages get no own comments, or each would bring them again.
  const own = isFirst ? ownComments.missingIn(businessId, page) : []
  const left = page.filter((one) => !ownComments.isDeleted(one))
  // The same order that COMMIT_COMMENT keeps: pinned, own, then the rest.
  const comments = [...left.filter(isPinned), ...own, ...left.filter((one) => !isPinned(one))]
  return comments.map((comment) => {
    const replies = listOf(comment.replies).filter((one) => !ownReplies.isDeleted(one))
    return { ...comment, replies: [...replies, ...ownReplies.missingIn(comment.id, replies)] }
  })
}
