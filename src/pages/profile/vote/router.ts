import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const voteRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/list/:id',
    name: 'profile-list',
    component: notBuilt,
    meta: { title: '投票列表', keepAlive: true },
  },
  {
    path: '/profile/initiateVote/:type/:id',
    name: 'profile-initiateVote',
    component: notBuilt,
    meta: { title: '发起投票', keepAlive: false },
  },
  {
    path: '/profile/voteDetail/:type/:id',
    name: 'profile-voteDetail',
    component: notBuilt,
    meta: { title: '投票详情', keepAlive: false },
  },
]
