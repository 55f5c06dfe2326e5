import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const studyBillRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/mystudybill',
    name: 'profile-mystudybill',
    component: notBuilt,
    meta: { title: '我的学习账单' },
  },
]
