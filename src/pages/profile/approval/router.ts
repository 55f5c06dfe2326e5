import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const approvalRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/myApproval',
    name: 'profile-myApproval',
    component: notBuilt,
    meta: { title: '我的审批', keepAlive: true },
  },
  {
    path: '/profile/myApproval/detail/:id',
    name: 'profile-myApproval-detail',
    component: notBuilt,
    meta: { title: '审批详情', keepAlive: true },
  },
  {
    path: '/profile/approvalList',
    name: 'profile-approval-list',
    component: notBuilt,
    meta: { title: '全部审批人', keepAlive: true },
  },
]
