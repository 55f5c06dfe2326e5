import { mayBeBehind } from '@/commons/network/copies'
import { createOwnChange } from '../ownChange'
import { type Id, listOf, newRows, sameId } from '../records'
import type { CommentState } from './store'
import type { CommentRecord, Remark } from './types'

/**
 * What was written seconds ago and stands in `known` alone: the server's answer may be older than that. Without an id
 * nobody sees whether it is.
 */
const newestOf = <T extends Remark>(known: T[], read: T[]): T[] =>
  newRows(read, known).filter(({ id, createTime }) => id && mayBeBehind(createTime))

/** The comments as they were read, with what was written since. */
export function withNewest(read: CommentRecord[], known: CommentRecord[]): CommentRecord[] {
  const comments = read.map((comment) => {
    const before = known.find(({ id }) => sameId(id, comment.id))
    const replies = listOf(comment.replies)
    const added = newestOf(listOf(before?.replies), replies)
    if (!added.length) return comment
    const commentCount = (comment.commentCount ?? 0) + added.length
    return { ...comment, replies: [...replies, ...added], commentCount }
  })
  const place = comments.findIndex(({ topStatus }) => topStatus !== 1)
  comments.splice(place < 0 ? comments.length : place, 0, ...newestOf(known, read))
  return comments
}

const newest = createOwnChange<CommentRecord[]>('comments')
const isNewest = ({ createTime }: Remark) => mayBeBehind(createTime)

/** For a reload within seconds, after the member has written or deleted something. */
export function keepNewest({ businessId = '', commentList }: CommentState): void {
  const comments = commentList.filter((one) => [one, ...listOf(one.replies)].some(isNewest))
  newest.note(businessId, comments)
}

export const keptNewest = (businessId: Id): CommentRecord[] => newest.of(businessId) ?? []
