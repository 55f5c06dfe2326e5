import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

export const jobsRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/jobs',
    name: 'profileJobs',
    redirect: { name: 'profileJob' },
    component: notBuilt,
    meta: { keepAlive: true },
    children: [
      {
        path: 'job',
        name: 'profileJob',
        component: notBuilt,
        meta: { titleKey: 0, keepAlive: true },
      },
      {
        path: 'progress',
        name: 'profileProgress',
        component: notBuilt,
        meta: { titleKey: 1, keepAlive: true },
      },
    ],
  },
  {
    path: '/profile/manual/:id',
    name: 'profileManual',
    component: notBuilt,
    meta: { title: '岗位说明书' },
  },
]
