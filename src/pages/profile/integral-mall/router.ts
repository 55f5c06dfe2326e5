/*
 * Lists the routes to a member's own orders, points and addresses in the mall. Each screen sits
 * behind an import call, so its code is fetched when the route is first opened. The list is built
 * anew by each call.
 */
import type { RouteRecordRaw } from 'vue-router'

export const ownMallRouter = (): RouteRecordRaw[] => [
  {
    path: '/my-integral-mall-order',
    name: 'my-integral-mall-order',
    component: () => import('./orders/OrdersScreen.vue'),
    meta: { title: '我的商城订单', keepAlive: true },
  },
  {
    path: '/order-details/:id',
    name: 'order-details',
    // Without an id the path doesn't match: "/order-details" alone leads elsewhere.
    component: () => import('./orders/OrderDetailScreen.vue'),
    meta: { title: '订单详情' },
  },
  {
    path: '/order-evaluation/:id/:orderId',
    name: 'order-evaluation',
    // Two ids, in this order: "/order-evaluation/7/31" gives id "7" and orderId "31", both as
    // strings.
    component: () => import('./orders/EvaluationScreen.vue'),
    meta: { title: '订单评价' },
  },
  {
    path: '/my-iflow',
    name: 'my-iflow',
    component: () => import('./points/LedgerScreen.vue'),
    meta: { title: '积分流水' },
  },
  {
    path: '/order-search/:id',
    name: 'order-search',
    component: () => import('./orders/OrderSearchScreen.vue'),
    meta: { title: '订单搜索', keepAlive: true },
  },
  {
    path: '/profile/Integral-exchange',
    name: 'Integral-exchange',
    component: () => import('./points/PointsExchangeScreen.vue'),
    meta: { title: '积分兑换' },
  },
  {
    path: '/profile/setAddress/:type',
    name: 'profile-setAddress',
    // The type is part of the path, so a link here must fill it in.
    component: () => import('./address/SetAddressScreen.vue'),
    meta: { title: '新增收货地址' },
  },
  {
    path: '/profile/address',
    name: 'profile-address',
    component: () => import('./address/AddressListScreen.vue'),
    meta: { title: '收货地址' },
  },
  {
    path: '/profile/integralGrade',
    name: 'profile-integralGrade',
    // The title is an empty string, so the route itself brings no words for it.
    component: () => import('./points/RulesScreen.vue'),
    meta: { title: '', keepAlive: true },
  },
  {
    path: '/profile/ratingRule',
    name: 'profile-ratingRule',
    component: () => import('./points/GradesScreen.vue'),
    meta: { title: '' },
  },
]
