/*
 * Looks up, adds and removes a member's favourites, and builds a sample list of them. The routes
 * share the array state.study.collects and match on the member as well, so nobody reaches another
 * member's entry. A member has one favourite per businessId, whatever its businessType.
 */
import { type MemberAsk, type Route, Fault, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'

/** The learner has some of every kind; what one of them leads to is gone. */
export const favourites = () =>
  [
    ...['course-16', 'course-18', 'course-20', 'course-gone'].map((id) => [id, '1']),
    ...['subject-6', 'subject-8'].map((id) => [id, '2']),
    ...['live-15', 'live-17', 'live-19'].map((id) => [id, '5']),
    ...['knowledge-20', 'knowledge-22', 'knowledge-25'].map((id) => [id, '7']),
  ].map(([businessId, businessType], place) => ({
    id: `collect-member-1-${businessId}`,
    memberId: 'member-1',
    businessId: businessId!,
    businessType: businessType!,
    createTime: Date.now() - (place + 1) * 31 * 3_600_000,
    ...(businessId === 'course-gone' && { collectName: '旧版报销系统操作' }),
  }))

function collect({ body, member: { id: memberId }, now, state }: MemberAsk) {
  const { businessId, businessType } = required(body, 'businessId', 'businessType')
  const { collects } = state.study
  const known = collects.find((one) => one.memberId === memberId && one.businessId === businessId)
  if (known) throw new Fault(`${businessId} is a favourite already`)
  // Unique because the pair was checked just above; member-1 and course-16 give
  // "collect-member-1-course-16", the form the sample list uses too.
  const id = `collect-${memberId}-${businessId}`
  collects.push({ id, memberId, businessId, businessType, createTime: now })
  return { id }
}

const api = '/api/v1/system/collect'

export const collectRoutes: Route[] = [
  member('GET', api, ({ query, member: { id: memberId }, state }) => {
    const { businessId } = required(query, 'businessId')
    const { collects } = state.study
    const own = collects.find((one) => one.memberId === memberId && one.businessId === businessId)
    // An empty object means "not a favourite", which is an ordinary answer and no failure.
    return own ? { id: own.id } : {}
  }),
  member('POST', api, collect),
  member('DELETE', `${api}/:id`, ({ params, member: { id: memberId }, state }) => {
    const { collects } = state.study
    const place = collects.findIndex((one) => one.id === params.id && one.memberId === memberId)
    // Has to come before the splice: a place of -1 would remove the last entry of the list,
    // whoever owns it.
    if (place < 0) throw new Fault(`no favourite "${params.id}" of ${memberId}`)
    collects.splice(place, 1)
    return {}
  }),
]
