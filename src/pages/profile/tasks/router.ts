import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const tasksRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/mytasks',
    name: 'profile-mytasks',
    component: notBuilt,
    meta: { title: '我的任务', keepAlive: true },
  },
]
