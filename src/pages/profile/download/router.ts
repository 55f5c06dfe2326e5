import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const downloadRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/myDownload',
    name: 'profile-myDownload',
    component: notBuilt,
    meta: { title: '我的下载' },
  },
]
