import type { Markup } from '@/commons/html/plainText'
import type { CurrentUser } from '@/commons/session/setVm'
import type { Id } from '../records'
import type { Once } from '../sentOnce'

/** What comments and replies have in common. */
export interface Remark {
  id: Id
  memberId: Id
  memberName: string
  /** Path of the author's portrait. */
  avatarId?: string
  /** HTML that a member wrote: show it by `MemberText` only. */
  content: string
  createTime: number
  praiseCount?: number
  /** Set when the signed-in member has praised it. */
  praiseId?: Id | ''
}

export interface ReplyRecord extends Remark {
  parentId?: Id
  toMemberId?: Id
  toMemberName?: string
}

export interface CommentRecord extends Remark {
  commentCount?: number
  replies?: ReplyRecord[]
  /** 1: pinned to the top. */
  topStatus?: number
  essenceStatus?: number
}

/** The box that a comment is typed into; the store reads it and leaves the outcome in it. */
export interface CommentBox extends Once {
  commentText: string
  businessId: Id
  businessType: Id
  title: string
  /** Called once after a successful post. */
  cb?: () => void
  /** Nothing can be sent until the text changes. */
  disabled: boolean
  /** The box is in its active layout. */
  isCommit: boolean
}

/** What tells the comments of competitions and works from those of courses, which are asked for without it. */
export interface Filed {
  businessType?: Id
  ext?: Id
}

/** The fields of a reply, and what stays here. */
export interface ReplyPayload extends Once {
  content: Markup
  commentId: Id
  toMemberId: Id
  objectId: Id
  objectType: Id
  /** Tells apart objects of one type: 1 is a competition's works, not a course. */
  ext?: Id
  title: string
  /** As it was typed, to be checked for sensitive words. */
  commentText?: string
  toMemberName?: string
  commentIndex?: number
  currentUser?: CurrentUser
}
