/*
 * Copies a comment and gives the copy the replies that listOf makes of its own.
 */
import { listOf } from '../records'
import type { CommentRecord } from './types'

export const commentOf = (comment: CommentRecord): CommentRecord => ({
  ...comment,
  replies: listOf(comment.replies),
})
