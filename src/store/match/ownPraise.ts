import { createOwnChange } from '../ownChange'
import type { Id } from '../records'
import type { WorksDetail } from './types'

/** How many praises a works has with the member's own. */
const praises = createOwnChange<number>('praise')
export const notePraise = praises.note

/** The works as the member has just praised it, which can be done once. */
export function withPraise<T extends { id: Id; praiseTotal?: number }>(works: T): T {
  const total = praises.of(works.id)
  if (!total) return works
  return { ...works, haveClick: 1, praiseTotal: Math.max(works.praiseTotal ?? 0, total) }
}

const ratings = createOwnChange<true>('works-rating')
export const noteRating = (worksId: Id): void => ratings.note(worksId, true)

/** The works as the member has just rated it, which can be done once, too. */
export const withRating = (works: WorksDetail): WorksDetail =>
  ratings.of(works.id) ? { ...works, memberScoreRecord: works.memberScoreRecord ?? {} } : works
