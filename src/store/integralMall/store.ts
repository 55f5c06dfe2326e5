/*
 * Holds the mall's state and the mutations that keep an order's choices in step with the lists
 * they were made from. When stations or addresses are replaced, choices that are no longer in the
 * new list are cleared in the same commit. The actions are named here, but their code is imported
 * dynamically from three modules.
 */
import { lazily } from '../lazily'
import { sameId } from '../records'
import { sets } from '../sets'
import {
  type MallState,
  type PickupStation,
  type ReceivingAddress,
  createMall,
  createOrderInfo,
} from './state'

const set = sets<MallState>()

export const integralMall = {
  state: createMall(),
  mutations: {
    /** What was chosen of the former stations goes with them. */
    SET_PICKUPSTATION_LIST(mall: MallState, list: PickupStation[]) {
      mall.pickupStationList = list
      const { orderInfo } = mall
      // The point is looked up among the stations of the chosen area alone, so a station of the
      // same name elsewhere does not keep it. If the area has gone, this list is empty and both
      // choices are cleared.
      const ofArea = list.filter(({ area }) => area === orderInfo.selPickupArea)
      if (!ofArea.length) orderInfo.selPickupArea = ''
      if (!ofArea.some(({ name }) => name === orderInfo.selPickupPoint))
        orderInfo.selPickupPoint = ''
    },
    /** A chosen address follows its record: a parcel must not go to where that led before. */
    SET_ADDRESS_LIST(mall: MallState, list: ReceivingAddress[]) {
      mall.addressList = list
      // Gives the new record with the chosen id, or null if nothing was chosen or the address has
      // gone. It returns the row of the list itself, so edited fields come along.
      const asItIs = (chosen: ReceivingAddress | null) =>
        (chosen && list.find(({ id }) => sameId(id, chosen.id))) ?? null
      // The address is chosen in two places, for the mall and for the order in progress, and both
      // must follow the list.
      mall.curSelAddress = asItIs(mall.curSelAddress)
      mall.orderInfo.curSelAddress = asItIs(mall.orderInfo.curSelAddress)
    },
    SET_DISTRIBUTION_MODE: set('distributionMode'),
    SET_CUR_SEL_ADDRESS: set('curSelAddress'),
    SET_ORDER_INFO: set('orderInfo'),
    SET_ORDER_INFO_ADDRESS(mall: MallState, address: ReceivingAddress | null) {
      mall.orderInfo.curSelAddress = address
    },
    // A fresh object takes the place of the old one, so the count is 1 again, the mode "mode1" and
    // the order's address null. The mall's own `curSelAddress` is untouched.
    CLEAR_ORDER_INFO(mall: MallState) {
      mall.orderInfo = createOrderInfo()
    },
    SET_ORDER_GOODS: set('orderGoods'),
    SET_CREATED_ORDER: set('createdOrder'),
    SET_INTEGRAL_INFO: set('integralInfo'),
  },
  actions: {
    ...lazily(() => import('./businessNotice'), {
      loadNoticeList: 0,
      getSysNotice: 0,
      readBusinessNotice: 0,
    }),
    ...lazily(() => import('./goods'), {
      getCategory: 0,
      getBanner: 0,
      getNotice: 0,
      recommendList: 0,
      exchangeList: 0,
      getAggregateList: 0,
      getGoodsList: 0,
      get_goods_detail: 0,
      validate_order: 0,
      getNoticeList: 0,
      getNoticeDetails: 0,
    }),
    ...lazily(() => import('./order'), {
      addAddress: 0,
      editAddress: 0,
      deleteAddress: 0,
      setDefaultAddress: 0,
      getAddressList: 0,
      getPickupStationList: 0,
      submitOrder: 0,
      getIntegralInfo: 0,
    }),
  },
}
