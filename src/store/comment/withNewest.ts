import { mayBeBehind } from '@/commons/network/copies'
import { listOf, newRows, sameId } from '../records'
import type { CommentRecord, Remark } from './types'

/** What was written seconds ago and stands in `known` alone: the server's answer may be older than that. */
const newestOf = <T extends Remark>(known: T[], read: T[]): T[] =>
  newRows(read, known).filter(({ createTime }) => mayBeBehind(createTime))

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
