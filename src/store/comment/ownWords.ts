import { createOwnRows } from '../own/ownRows'
import type { CommentRecord, ReplyRecord } from './types'

export const ownComments = createOwnRows<CommentRecord>('comment')
export const ownReplies = createOwnRows<ReplyRecord>('reply')
