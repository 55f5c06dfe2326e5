import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const ownMatchRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/mymatch',
    name: 'profile-mymatch',
    component: notBuilt,
    meta: { title: '我的竞赛' },
  },
  {
    path: '/profile/myjudges',
    name: 'profile-myjudges',
    component: notBuilt,
    meta: { title: '我是评委', keepAlive: true },
  },
  {
    path: '/profile/myworks',
    name: 'profile-myworks',
    component: notBuilt,
    meta: { title: '我的作品', keepAlive: true },
  },
  {
    path: '/profile/editworks/:id',
    name: 'profile-editworks',
    component: notBuilt,
    meta: { title: '编辑作品' },
  },
  {
    path: '/profile/matchlist',
    name: 'profile-matchlist',
    component: notBuilt,
    meta: { title: '我的赛事', keepAlive: true },
  },
  {
    path: '/profile/scoretab/:id/:tabId',
    name: 'profile-scoretab',
    component: notBuilt,
    meta: { title: '评分表评分' },
  },
  {
    path: '/profile/scoreNum/:businessId/:type/:judgesOnce',
    name: 'profile-scorenum',
    component: notBuilt,
    meta: { title: '评委评分' },
  },
]
