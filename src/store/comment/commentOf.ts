import { listOf, numbered } from '../records'
import type { CommentRecord } from './types'

/** Some servers write the figures as texts. */
export const commentOf = (comment: CommentRecord): CommentRecord => ({
  ...numbered(comment, 'topStatus', 'essenceStatus', 'commentCount', 'praiseCount'),
  replies: listOf(comment.replies).map((reply) => numbered(reply, 'praiseCount')),
})
