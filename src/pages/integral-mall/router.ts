/*
 * Builds the mall's routes, as a new array at each call. Every screen is imported by a function,
 * so its code loads when the route is first visited and not along with this table. The home screen
 * and the lists carry `keepAlive` in their meta; a single notice, a single product, the order and
 * its result don't.
 */
import type { RouteRecordRaw } from 'vue-router'

export const integralMallRouter = (): RouteRecordRaw[] => [
  {
    path: '/integral-mall/index',
    name: 'integral-mall-index',
    component: () => import('./MallHomeScreen.vue'),
    meta: { title: '积分商城', keepAlive: true },
  },
  {
    path: '/integral-mall/noticeList',
    name: 'integral-mall-noticeList',
    component: () => import('./MallNoticeListScreen.vue'),
    meta: { title: '', keepAlive: true },
  },
  {
    path: '/integral-mall/noticeDetails/:id',
    name: 'integral-mall-noticeDetails',
    component: () => import('./MallNoticeScreen.vue'),
    meta: { title: '公告详情' },
  },
  {
    path: '/integral-mall/list/:id/:name',
    name: 'integral-mall-list',
    // Needs both parameters: a path with an id alone doesn't match.
    component: () => import('./GoodsListScreen.vue'),
    meta: { title: '自定义分类', keepAlive: true },
  },
  {
    path: '/integral-mall/detail/:id',
    name: 'integral-mall-detail',
    component: () => import('./GoodsScreen.vue'),
    meta: { title: '商品详情' },
  },
  {
    path: '/integral-mall/order/:id',
    name: 'integral-mall-order',
    component: () => import('./OrderFormScreen.vue'),
    meta: { title: '确认订单' },
  },
  {
    path: '/integral-mall/orderResult',
    name: 'integral-mall-orderResult',
    component: () => import('./OrderResultScreen.vue'),
    meta: { title: '兑换成功' },
  },
]
