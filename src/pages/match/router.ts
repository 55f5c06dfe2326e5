import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const matchRouter = (): RouteRecordRaw[] => [
  {
    path: '/match/index',
    name: 'match-index',
    component: notBuilt,
    meta: { title: '赛事', keepAlive: true },
  },
  {
    path: '/match/detail/:id',
    name: 'match-detail',
    component: notBuilt,
    meta: { title: '赛事详情', keepAlive: true },
  },
  {
    path: '/match/reply/:id',
    name: 'match-reply',
    component: notBuilt,
    meta: { title: '参与讨论' },
  },
  {
    path: '/match/awardWorks/:id',
    name: 'match-awardWorks',
    component: notBuilt,
    meta: { title: '获奖作品', keepAlive: true },
  },
  {
    path: '/match/prizeList/:id',
    name: 'match-prizeList',
    component: notBuilt,
    meta: { title: '奖品展示' },
  },
  {
    path: '/match/worksList/:id',
    name: 'match-worksList',
    component: notBuilt,
    meta: { title: '作品展示', keepAlive: true },
  },
  {
    path: '/match/worksDetail/:id',
    name: 'match-worksDetail',
    component: notBuilt,
    meta: { title: '作品详情' },
  },
  {
    path: '/match/reply/:commentId/:title/:businessId/:businessType',
    name: 'matchReply',
    component: notBuilt,
    meta: { title: '讨论详情' },
  },
]
