import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const subordinateRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/mySubordinate',
    name: 'profile-mySubordinate',
    component: notBuilt,
    meta: { title: '我的下属', keepAlive: true },
  },
  {
    path: '/profile/subordinate/detail',
    name: 'profile-mySubordinate-detail',
    component: notBuilt,
    meta: { title: '下属主页', keepAlive: true },
  },
]
