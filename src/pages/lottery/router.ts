/*
 * Gives the lottery's routes as a fresh array on each call. Each screen stands behind a dynamic
 * import, so its code is fetched when its route is first opened. The record list alone is marked
 * keepAlive.
 */
import type { RouteRecordRaw } from 'vue-router'

export const lotteryRouter = (): RouteRecordRaw[] => [
  { path: '/lottery/:type/:id', name: 'lottery', component: () => import('./LotteryScreen.vue') },
  {
    path: '/lottery-record',
    name: 'lotteryRecode',
    component: () => import('./RecordsScreen.vue'),
    meta: { title: '抽奖记录', keepAlive: true },
  },
  {
    path: '/exchange/:id',
    name: 'lotteryExchange',
    component: () => import('./ClaimPrizeScreen.vue'),
    meta: { title: '立即兑换' },
  },
  {
    path: '/exchange-detail/:id',
    name: 'exchangeDetail',
    component: () => import('./ClaimedPrizeScreen.vue'),
    meta: { title: '兑换详情' },
  },
  {
    path: '/lottery-notice/:id',
    name: 'lotteryNotice',
    component: () => import('./DrawRulesScreen.vue'),
    meta: { title: '活动须知' },
  },
]
