import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const noticeRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/business-notice',
    name: 'business-notice',
    component: notBuilt,
    meta: { title: '运营公告', keepAlive: true },
  },
]
