import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const lotteryRouter = (): RouteRecordRaw[] => [
  { path: '/lottery/:type/:id', name: 'lottery', component: notBuilt },
  {
    path: '/lottery-record',
    name: 'lotteryRecode',
    component: notBuilt,
    meta: { title: '抽奖记录' },
  },
  {
    path: '/exchange/:id',
    name: 'lotteryExchange',
    component: notBuilt,
    meta: { title: '立即兑换' },
  },
  {
    path: '/exchange-detail/:id',
    name: 'exchangeDetail',
    component: notBuilt,
    meta: { title: '兑换详情' },
  },
  {
    path: '/lottery-notice/:id',
    name: 'lotteryNotice',
    component: notBuilt,
    meta: { title: '活动须知' },
  },
]
