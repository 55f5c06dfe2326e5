import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const gameRouter = (): RouteRecordRaw[] => [
  { path: '/game', name: 'game', component: notBuilt, meta: { title: '答题游戏' } },
  { path: '/gameList/:type', name: 'gameList', component: notBuilt, meta: { title: '游戏列表' } },
  {
    path: '/gameSectionList/:gameId',
    name: 'gameSectionList',
    component: notBuilt,
    meta: { title: '关卡列表' },
  },
  {
    path: '/gameQuestion/:gameId/:order/:type',
    name: 'gameQuestion',
    component: notBuilt,
    meta: { title: '答题' },
  },
  {
    path: '/gameFinish/:gameId/:type/:status',
    name: 'gameFinish',
    component: notBuilt,
    meta: { title: '答题完成' },
  },
  {
    path: '/gameReview/:gameId',
    name: 'gameReview',
    component: notBuilt,
    meta: { title: '本关回顾' },
  },
  {
    path: '/gameRank/:type/:gameId?',
    name: 'gameRank',
    component: notBuilt,
    meta: { title: '排行榜' },
  },
]
