import { mayBeBehind } from '@/commons/network/copies'
import { signedInMember } from '@/commons/session/signedInMember'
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

const KEY = 'newest-comments'
const isNewest = ({ createTime }: Remark) => mayBeBehind(createTime)
const ownerOf = (businessId: Id | undefined) => `${signedInMember()?.id} ${businessId}`

/** For a reload within seconds, after the member has written or deleted something. */
export function keepNewest({ businessId, commentList }: CommentState): void {
  const comments = commentList.filter((one) => [one, ...listOf(one.replies)].some(isNewest))
  try {
    sessionStorage.setItem(KEY, JSON.stringify({ of: ownerOf(businessId), comments }))
  } catch {
    // Full storage must not make a failure of what was taken.
  }
}

export function keptNewest(businessId: Id): CommentRecord[] {
  const kept = JSON.parse(sessionStorage.getItem(KEY) ?? 'null') as {
    of: string
    comments: CommentRecord[]
  } | null
  return kept?.of === ownerOf(businessId) ? kept.comments : []
}
