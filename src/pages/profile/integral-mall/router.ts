import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const ownMallRouter = (): RouteRecordRaw[] => [
  {
    path: '/my-integral-mall-order',
    name: 'my-integral-mall-order',
    component: notBuilt,
    meta: { title: '我的商城订单' },
  },
  {
    path: '/order-details/:id',
    name: 'order-details',
    component: notBuilt,
    meta: { title: '订单详情' },
  },
  {
    path: '/order-evaluation/:id/:orderId',
    name: 'order-evaluation',
    component: notBuilt,
    meta: { title: '订单评价' },
  },
  { path: '/my-iflow', name: 'my-iflow', component: notBuilt, meta: { title: '积分流水' } },
  {
    path: '/order-search/:id',
    name: 'order-search',
    component: notBuilt,
    meta: { title: '订单搜索' },
  },
  {
    path: '/profile/Integral-exchange',
    name: 'Integral-exchange',
    component: notBuilt,
    meta: { title: '积分兑换' },
  },
  {
    path: '/profile/setAddress/:type',
    name: 'profile-setAddress',
    component: notBuilt,
    meta: { title: '新增收货地址' },
  },
  {
    path: '/profile/address',
    name: 'profile-address',
    component: notBuilt,
    meta: { title: '收货地址' },
  },
  {
    path: '/profile/integralGrade',
    name: 'profile-integralGrade',
    component: notBuilt,
    meta: { title: '', keepAlive: true },
  },
  {
    path: '/profile/ratingRule',
    name: 'profile-ratingRule',
    component: notBuilt,
    meta: { title: '' },
  },
]
