import { createOwnChange } from '../ownChange'
import { createOwnDeeds } from '../ownDeeds'
import { type Id, type Page, listOf, sameId } from '../records'
import type { Row } from './lists'
import { type Expert, type Topic, audit } from './records'

/* What the member has just done. Whoever reads some of these shows them as they are since. */

export const rowDeeds = createOwnDeeds<Row>()
export const expertDeeds = createOwnDeeds<Expert>()
/** Of the list of those whom the member follows. */
export const followedExperts = createOwnDeeds<Expert[]>()
export const topicDeeds = createOwnDeeds<Topic>()

/** What was written last, by its kind. */
export const newest = createOwnChange<Id>('newest')

/** What was written last stands at the top of the member's own list of its kind, unless it waits for a review. */
export function noteNewest(
  kind: 'post' | 'discussion',
  written: { id?: Id; auditStatus?: number } | undefined,
): void {
  if (written?.id !== undefined && written.auditStatus === audit.published)
    newest.note(kind, written.id)
  else newest.forget(kind)
}

export function withNewest<T extends { id: Id }>(
  kind: 'post' | 'discussion',
  isFirstPage: boolean,
  ask: () => Promise<Page<T>>,
): Promise<Page<T>> {
  const id = isFirstPage ? newest.of(kind) : undefined
  const isThere = (page: Page<T>) => listOf(page).some((one) => sameId(one.id, id))
  return id === undefined ? ask() : newest.knownTo(ask, isThere, kind)
}
