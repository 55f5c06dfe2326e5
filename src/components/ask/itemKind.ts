import { rootVm } from '@/commons/session/setVm'
import type { ItemKey } from '@/store/ask/lists'
import { type FeedItem, kinds } from '@/store/ask/records'
import { type Id, sameId } from '@/store/records'

export const isDiscussion = ({ businessType }: FeedItem): boolean =>
  businessType === kinds.discussion

export const keyOf = (item: FeedItem): ItemKey => ({ id: item.id, isDiscuss: isDiscussion(item) })

/** The record with the row's own words, counts and states. */
export const recordOf = (item: FeedItem) => (isDiscussion(item) ? item.discuss : item.question)

/** A reply answers a discussion, or another reply to it; both are rows of one form. */
export const isReply = (item: FeedItem): boolean => !sameId(discussionOf(item), item.id)

/** The discussion in which a row stands: its own, unless it is a reply. */
export const discussionOf = ({ id, discuss }: FeedItem): Id => discuss?.discussId || id

/** Written by the member who reads it. */
export const isOwn = (item: FeedItem): boolean =>
  sameId(item.createMember?.id, rootVm.global.currentUser?.id) || Boolean(recordOf(item)?.isCreator)

/** Of a topic that the reader manages. */
export const isManaged = (item: FeedItem): boolean => Boolean(recordOf(item)?.isManager)
