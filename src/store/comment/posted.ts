import type { Markup } from '@/commons/html/plainText'
import { type CurrentUser, rootVm } from '@/commons/session/setVm'
import type { CommentRecord, ReplyRecord } from './types'

/** What the back end answers to a new comment or reply. */
export type Posted = Partial<ReplyRecord> &
  Pick<ReplyRecord, 'id' | 'memberId'> & { auditStatus?: unknown }

export const awaitsReview = ({ auditStatus }: Posted) => String(auditStatus) === '0'

/** What comments and replies take from the answer, and from their author where it lacks that. */
export const remarkOf = (posted: Posted, text: Markup, author?: CurrentUser) => ({
  id: posted.id,
  memberId: posted.memberId,
  memberName: posted.memberName || author?.fullName || '',
  avatarId: posted.avatarId || author?.headPortraitPath || '',
  content: posted.content ?? text,
  createTime: Date.now(),
  praiseId: posted.praiseId ?? '',
})

/** A new comment as its list shows it. None before its review, nor while nobody knows the author. */
export function newComment(posted: Posted, text: Markup): CommentRecord | undefined {
  const written = remarkOf(posted, text, rootVm.global.currentUser)
  if (awaitsReview(posted) || !written.memberName) return undefined
  return { ...written, praiseCount: 0, commentCount: 0, replies: [] }
}
