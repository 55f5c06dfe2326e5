import { rootVm } from '@/commons/session/setVm'
import type { ItemKey } from '@/store/ask/lists'
import { type FeedItem, kinds } from '@/store/ask/records'
import { sameId } from '@/store/records'

export const isDiscussion = ({ businessType }: FeedItem): boolean =>
  Number(businessType) === kinds.discussion

export const keyOf = (item: FeedItem): ItemKey => ({ id: item.id, isDiscuss: isDiscussion(item) })

/** The record with the row's own words, counts and states. */
export const recordOf = (item: FeedItem) => (isDiscussion(item) ? item.discuss : item.question)

/** Written by the member who reads it. */
export const isOwn = (item: FeedItem): boolean =>
  sameId(item.createMember?.id, rootVm.global.currentUser?.id) || Boolean(recordOf(item)?.isCreator)

/** Of a topic that the reader manages. */
export const isManaged = (item: FeedItem): boolean => Boolean(recordOf(item)?.isManager)
