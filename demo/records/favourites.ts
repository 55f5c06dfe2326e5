/*
 * Lists what a member has collected, one kind at a time, and looks up knowledge by its ids.
 */
import { type MemberAsk, type Route, Fault, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { knowledge } from '../knowledge/items'

function favourites({ query, member: { id }, state }: MemberAsk) {
  const { businessType, name } = required(query, 'page', 'pageSize', 'businessType') as Record<
    string,
    string
  >
  // An unexpected kind fails loudly instead of looking like an empty list.
  if (!['1', '2', '5', '7'].includes(businessType!))
    throw new Fault(`favourites of the kind "${businessType}"`)
  // Newest first; an entry without a createTime counts as 0 and comes last.
  const own = state.study.collects
    .filter((one) => one.memberId === id && one.businessType === businessType)
    .filter(({ collectName = '' }) => !name || collectName.includes(name))
    .toSorted((one, other) => (other.createTime ?? 0) - (one.createTime ?? 0))
  return paged(query.timeOrder === 'asc' ? own.toReversed() : own, query)
}

export const favouriteRoutes: Route[] = [
  member('GET', '/api/v1/system/collect/person-list', favourites),
  member('GET', '/api/v1/course-study/knowledge/ids', ({ query }) => {
    // Answers in the order of the knowledge list, not of the ids; unknown ids are left out and
    // repeated ones count once.
    const ids = new Set(required(query, 'ids').ids.split(','))
    return knowledge.filter((one) => ids.has(one.id))
  }),
]
