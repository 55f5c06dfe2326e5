import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const lecturerRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/lecturer',
    name: 'profile-lecturer',
    component: notBuilt,
    meta: { title: '我是讲师', keepAlive: true },
  },
  {
    path: '/profile/lecturerEdit/:id',
    name: 'profile-lecturerEdit',
    component: notBuilt,
    meta: { title: '编辑简介' },
  },
]
