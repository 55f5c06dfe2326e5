/*
 * Keeps members' delivery addresses in the shared mall state and serves the routes that list, add,
 * edit, delete and choose a default. Requests that name an address go through one lookup limited
 * to the asking member's own, so a foreign id looks the same as an unknown one. Adding and editing
 * share one check of the form.
 */
import { type MemberAsk, type Route, Refusal, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'

export interface Address {
  id: string
  memberId: string
  recipient: string
  recipientNumber: string
  recipientAddress: string
  postcode: string
  isDefault: boolean
}

const MOST = 5

export const createAddresses = (): Address[] => [
  {
    id: 'address-1',
    memberId: 'member-1',
    recipient: '林晓',
    recipientNumber: '13826000137',
    recipientAddress: '上海市浦东新区世纪大道 88 号青澜大厦 12 层',
    postcode: '200120',
    isDefault: true,
  },
  {
    id: 'address-2',
    memberId: 'member-1',
    recipient: '林建国',
    recipientNumber: '0571-876543',
    recipientAddress:
      '浙江省杭州市西湖区文三路 477 号华星科技苑 3 幢 2 单元 1801 室（快递请放物业代收点）',
    postcode: '',
    isDefault: false,
  },
]

const ownList = ({ member: who, state }: MemberAsk) =>
  state.mall.addresses.filter(({ memberId }) => memberId === who.id)

function own(ask: MemberAsk) {
  const found = ownList(ask).find(({ id }) => id === ask.params.id)
  if (!found) throw new Refusal(21902, 'no address of this member')
  return found
}

function fieldsOf({ body }: MemberAsk) {
  const form = required(body, 'recipient', 'recipientNumber', 'recipientAddress')
  const { recipient, recipientNumber, recipientAddress } = form
  if (recipient.length > 10 || recipientNumber.length > 11 || recipientAddress.length > 100)
    throw new Refusal(90001, 'too long')
  // A missing postcode is stored as an empty string; it is the one optional field.
  return { recipient, recipientNumber, recipientAddress, postcode: body.postcode ?? '' }
}

function add(ask: MemberAsk) {
  const { addresses } = ask.state.mall
  const count = ownList(ask).length
  if (count >= MOST) throw new Refusal(21901, 'five addresses are enough')
  // The number comes from a counter, not from the list's length, so deleting an address doesn't
  // bring its id back.
  const id = `address-${++ask.state.mall.lastAddress}`
  // fieldsOf throws before push runs, so a refused form leaves the list as it was. The member's
  // first address becomes the default.
  addresses.push({ id, memberId: ask.member.id, isDefault: count === 0, ...fieldsOf(ask) })
  return { id }
}

const api = '/api/v1/human/mall/receiving-address'

export const addressRoutes: Route[] = [
  member('GET', `${api}/personal`, (ask) => ownList(ask).map(({ memberId: _, ...one }) => one)),
  member('POST', api, add),
  member('PUT', `${api}/:id`, (ask) => {
    Object.assign(own(ask), fieldsOf(ask))
    return {}
  }),
  member('DELETE', `${api}/:id`, (ask) => {
    const { addresses } = ask.state.mall
    addresses.splice(addresses.indexOf(own(ask)), 1)
    return {}
  }),
  member('PUT', `${api}/set-default/:id`, (ask) => {
    const chosen = own(ask)
    // Setting the flag on the member's whole list clears the former default in the same pass.
    for (const one of ownList(ask)) one.isDefault = one === chosen
    return {}
  }),
]
