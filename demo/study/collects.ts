import { type MemberAsk, type Route, Fault, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'

function collect({ body, member: { id: memberId }, state }: MemberAsk) {
  const { businessId, businessType } = required(body, 'businessId', 'businessType')
  const { collects } = state.study
  const known = collects.find((one) => one.memberId === memberId && one.businessId === businessId)
  if (known) throw new Fault(`${businessId} is a favourite already`)
  const id = `collect-${memberId}-${businessId}`
  collects.push({ id, memberId, businessId, businessType })
  return { id }
}

const api = '/api/v1/system/collect'

export const collectRoutes: Route[] = [
  member('GET', api, ({ query, member: { id: memberId }, state }) => {
    const { businessId } = required(query, 'businessId')
    const { collects } = state.study
    const own = collects.find((one) => one.memberId === memberId && one.businessId === businessId)
    return own ? { id: own.id } : {}
  }),
  member('POST', api, collect),
  member('DELETE', `${api}/:id`, ({ params, member: { id: memberId }, state }) => {
    const { collects } = state.study
    const place = collects.findIndex((one) => one.id === params.id && one.memberId === memberId)
    if (place < 0) throw new Fault(`no favourite "${params.id}" of ${memberId}`)
    collects.splice(place, 1)
    return {}
  }),
]
