/*
 * Three approval routes, loaded on demand and marked `keepAlive`; the detail route has the
 * approval's `id` in its path, while `useApproval` also looks for `type` and `businessId` in the
 * query.
 */
import type { RouteRecordRaw } from 'vue-router'

export const approvalRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/myApproval',
    name: 'profile-myApproval',
    component: () => import('./ApprovalListScreen.vue'),
    meta: { title: '我的审批', keepAlive: true },
  },
  {
    path: '/profile/myApproval/detail/:id',
    name: 'profile-myApproval-detail',
    component: () => import('./ApprovalDetailScreen.vue'),
    meta: { title: '审批详情', keepAlive: true },
  },
  {
    path: '/profile/approvalList',
    name: 'profile-approval-list',
    component: () => import('./ApproversScreen.vue'),
    meta: { title: '全部审批人', keepAlive: true },
  },
]
