import type { Id } from '../records'
import type { CreatedOrder } from './order'

export interface ReceivingAddress {
  id: Id
  recipient: string
  recipientNumber: string
  recipientAddress: string
  postcode?: string | null
  isDefault?: boolean
}

/** "mode1": the member picks the goods up at a station; "mode2": they are sent to an address. */
export type DistributionMode = 'mode1' | 'mode2'

/** Orders number the same two the other way round. */
export const expressTypeOf: Record<DistributionMode, 1 | 2> = { mode1: 2, mode2: 1 }

/** A place where goods can be picked up; its fields are this client's choice. */
export interface PickupStation {
  id: Id
  area: string
  name: string
}

/** The order in progress, which outlives the way to the addresses and back. */
export const createOrderInfo = () => ({
  goodsNum: 1,
  goodsNotes: '',
  selPickupArea: '',
  selPickupPoint: '',
  distributionMode: 'mode1' as DistributionMode,
  curSelAddress: null as ReceivingAddress | null,
})

export type OrderInfo = ReturnType<typeof createOrderInfo>

export const createMall = () => ({
  pickupStationList: [] as PickupStation[],
  addressList: [] as ReceivingAddress[],
  curSelAddress: null as ReceivingAddress | null,
  distributionMode: 'mode1' as DistributionMode,
  /** 0 until the balance is known. */
  integralInfo: 0 as 0 | { integral?: number | null },
  orderInfo: createOrderInfo(),
  /** Id of the goods that it is about. */
  orderGoods: '',
  /** The last one that was placed, for the screen that follows. */
  createdOrder: undefined as CreatedOrder | undefined,
})

export type MallState = ReturnType<typeof createMall>
