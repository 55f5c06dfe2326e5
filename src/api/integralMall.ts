/*
 * Composes the mall's addresses from a few bases, fixed at import. Goods, orders and announcements
 * lie under the `exam` service, receiving addresses under `human`.
 */
import { at } from './at'

/**
 * Ends in a slash, while the four bases below don't, so they can also serve as whole addresses, as
 * `goodDetail` and `submitOrder` show.
 */
const mall = at('exam/mall/')
const goods = `${mall}goods-front`
const orders = `${mall}order-front`
const notice = `${mall}announcement`
const addresses = at('human/mall/receiving-address')

/** Addresses of the points mall. */
export const imall = {
  home: {
    banner: `${mall}banner`,
    category: `${mall}goods-category`,
    recommendList: `${goods}/recommend-list`,
    exchangeList: `${goods}/exchange-list`,
    aggregateList: `${goods}/aggregate-list`,
    notice,
    goodList: `${goods}/page`,
    goodDetail: goods,
    validateOrder: `${orders}/validate-order`,
  },
}

export const noticeAPI = { noticeList: `${notice}/get-page`, noticeDetails: notice }

/** The member's own orders. */
export const myMall = {
  myOrderList: `${orders}/my-order-list`,
  sureOrder: `${orders}/receipt`,
  orderDetails: `${orders}/order-detail`,
  evaluationOrder: `${orders}/completeOrder`,
}

/**
 * `delAddress` and `setDefaultAddress` end in a slash because the caller appends to them.
 */
export const orderApi = {
  setAddress: addresses,
  delAddress: `${addresses}/`,
  setDefaultAddress: `${addresses}/set-default/`,
  addressList: `${addresses}/personal`,
  pickupStationList: `${mall}pick-up-station/list`,
  submitOrder: orders,
  integralInfo: `${orders}/personal-integral`,
}
