/*
 * Keeps the member's receiving addresses and places orders. Adding, editing, deleting and choosing
 * a default each send a request first and then note locally what was done. `getAddressList` lays
 * these notes over the server's answer, so a list that lags behind still shows the member's own
 * changes. The list, the stations and the points balance are committed to the mall state, whereas
 * a submitted order is just returned.
 */
import { orderApi } from '@/api/integralMall'
import { askList } from '../askList'
import { http } from '@/commons/network/http'
import { latest } from '../latest'
import { logged } from '../logged'
import { createOwnDeeds } from '../own/ownDeeds'
import { createOwnRows } from '../own/ownRows'
import { type Id, sameId } from '../records'
import type { Context } from '../types'
import type { MallState, PickupStation, ReceivingAddress } from './state'

type MallContext = Context<MallState>

/** What a member writes of an address. */
export type AddressFields = {
  [Name in keyof Omit<ReceivingAddress, 'id' | 'isDefault'>]-?: string
}

export type AddressData = AddressFields & { addressId?: Id; requestId?: string }

/** The names of the fields are this client's choice. */
export interface OrderData {
  goodsId: Id
  goodsCount: number
  /** 1: by express to `addressId`; 2: picked up at `pickUpPoint`. */
  expressType: 1 | 2
  addressId?: Id | undefined
  pickUpPoint?: Id | undefined
  notes: string
  requestId?: string
}

/** A new order as its maker sees it. */
export interface CreatedOrder {
  id?: Id
  code?: string
  orderTime?: number | string
  expressType?: number
  recipient?: string | null
  recipientNumber?: string | null
  recipientAddress?: string | null
  postcode?: string | null
  pickUpPoint?: string | null
  notes?: string | null
  orderItems?: { itemIntegral?: number }[] | null
}

/** A parcel must not go where an address led before. */
const changes = createOwnDeeds<Omit<ReceivingAddress, 'id'>>('address')
/**
 * Addresses added here are kept under the one key `ALL`, as there is a single list for them to be
 * missing from.
 */
const own = createOwnRows<ReceivingAddress>('new address')
const ALL = 'all'

export async function addAddress(_: MallContext, addressData: AddressData): Promise<void> {
  const asked = http.post<{ id?: Id } | null>(orderApi.setAddress, { ...addressData })
  // The server may answer null or leave out the id; without an id nothing is noted, and the
  // address appears once the list has it.
  const id = (await logged('设置订单地址失败', asked))?.id
  // The request's own number is no part of an address, so it is kept out of the noted row.
  const { requestId: _number, ...fields } = addressData
  if (id !== undefined) own.noteWritten(ALL, { ...fields, id })
}

export async function editAddress(_: MallContext, addressData: AddressData): Promise<void> {
  const { addressId, ...fields } = addressData
  // Without an id the request goes to the bare address and no change is noted, since there is no
  // record to tie it to.
  const part = addressId === undefined ? '' : `/${encodeURIComponent(addressId)}`
  await logged('设置订单地址失败', http.put(orderApi.setAddress + part, { ...addressData }))
  if (addressId !== undefined) changes.note(addressId, fields)
}

export async function deleteAddress(_: MallContext, addressId: Id): Promise<void> {
  await logged('删除订单地址失败', http.delete(orderApi.delAddress + encodeURIComponent(addressId)))
  own.noteDeleted(addressId)
}

export async function setDefaultAddress({ state }: MallContext, addressId: Id): Promise<void> {
  const address = orderApi.setDefaultAddress + encodeURIComponent(addressId)
  await logged('设置订单默认地址失败', http.put(address))
  // Every listed address gets a note, because a new default takes the mark from the former one: of
  // 1, 2 and 3, choosing 2 notes false, true, false.
  for (const { id } of state.addressList) changes.note(id, { isDefault: sameId(id, addressId) })
}

export async function getAddressList({ commit }: MallContext): Promise<unknown> {
  const isWanted = latest('receiving addresses')
  const found = await logged(
    '获取订单地址列表失败',
    askList<ReceivingAddress>(orderApi.addressList),
  )
  // The order matters. Own rows are added before the deleted ones are filtered out, so an address
  // that was added and then deleted does not return; changes are laid on last, so they also reach
  // an address that was added and then edited.
  const list = [...found, ...own.missingIn(ALL, found)]
    .filter((one) => !own.isDeleted(one))
    .map((one) => changes.laid(one.id, one))
  // An answer overtaken by a later call must not replace the newer list, but its caller still
  // receives it.
  if (isWanted()) commit('SET_ADDRESS_LIST', list)
  return list
}

export async function getPickupStationList({ commit }: MallContext): Promise<unknown> {
  const list = await logged('获取提货点失败', askList<PickupStation>(orderApi.pickupStationList))
  commit('SET_PICKUPSTATION_LIST', list)
  return list
}

/**
 * The order is sent as a copy of the given fields; committing the answer with `SET_CREATED_ORDER`
 * is left to the caller.
 */
export const submitOrder = async (_: MallContext, orderData: OrderData): Promise<CreatedOrder> => {
  const order = http.post<CreatedOrder>(orderApi.submitOrder, { ...orderData })
  return logged('提交订单失败', order)
}

export async function getIntegralInfo({
  commit,
}: MallContext): Promise<{ integral?: number | null }> {
  const info = await logged(
    '查询积分失败',
    http.get<{ integral?: number | null }>(orderApi.integralInfo),
  )
  commit('SET_INTEGRAL_INFO', info)
  return info
}
