/*
 * Turns a comment and the object it is about into a route, and reads them back from one. Both
 * directions must agree on the parameter names and on the mark for a missing title: a blank title
 * travels as "-" and returns as ''.
 */
import type { LocationQuery, RouteLocationRaw, RouteParams } from 'vue-router'
import type { Id } from '@/store/records'

/** Stands in the address for a title that is missing: an address has no room for an empty one. */
const UNTITLED = '-'

export interface Discussed {
  businessId: Id
  businessType: Id
  title: string
  ext?: number | string
}

export const replyRoute = (
  commentId: Id,
  { businessId, businessType, title, ext }: Discussed,
  name = 'reply',
): RouteLocationRaw => ({
  name,
  params: { commentId, title: title.trim() || UNTITLED, businessId, businessType },
  ...(ext !== undefined && { query: { ext } }),
})

/**
 * Ids and `ext` come back as strings, so an id 7 returns as "7".
 */
export function readReplyRoute({
  params,
  query: { ext },
}: {
  params: RouteParams
  query: LocationQuery
}): Discussed & { commentId: string } {
  const { commentId, title, businessId, businessType } = params as Record<string, string>
  return {
    commentId: commentId!,
    businessId: businessId!,
    businessType: businessType!,
    title: title === UNTITLED ? '' : title!,
    ...(typeof ext === 'string' && { ext }),
  }
}
