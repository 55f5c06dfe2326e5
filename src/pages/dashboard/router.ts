import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const dashboardRouter = (): RouteRecordRaw[] => [
  { path: '/dashIndex/:id', name: 'dashIndex', component: notBuilt, meta: { title: '' } },
  {
    path: '/dashList',
    name: 'dashList',
    component: notBuilt,
    meta: { title: '', keepAlive: true },
  },
]
