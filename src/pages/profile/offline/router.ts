import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const offlineRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/offline/:url:id:type:resType:noTimeFlag',
    name: 'profile-offline',
    component: notBuilt,
    meta: { title: '离线学习' },
  },
]
