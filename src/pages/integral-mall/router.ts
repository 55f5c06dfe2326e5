import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const integralMallRouter = (): RouteRecordRaw[] => [
  {
    path: '/integral-mall/index',
    name: 'integral-mall-index',
    component: notBuilt,
    meta: { title: '积分商城', keepAlive: true },
  },
  {
    path: '/integral-mall/noticeList',
    name: 'integral-mall-noticeList',
    component: notBuilt,
    meta: { title: '', keepAlive: true },
  },
  {
    path: '/integral-mall/noticeDetails/:id',
    name: 'integral-mall-noticeDetails',
    component: notBuilt,
    meta: { title: '公告详情' },
  },
  {
    path: '/integral-mall/list/:id/:name',
    name: 'integral-mall-list',
    component: notBuilt,
    meta: { title: '自定义分类', keepAlive: true },
  },
  {
    path: '/integral-mall/detail/:id',
    name: 'integral-mall-detail',
    component: notBuilt,
    meta: { title: '商品详情' },
  },
  {
    path: '/integral-mall/order/:id',
    name: 'integral-mall-order',
    component: notBuilt,
    meta: { title: '确认订单' },
  },
  {
    path: '/integral-mall/orderResult',
    name: 'integral-mall-orderResult',
    component: notBuilt,
    meta: { title: '兑换成功' },
  },
]
