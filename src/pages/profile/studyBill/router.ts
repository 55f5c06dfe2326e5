/*
 * Route of the study bill, whose screen loads when it is first visited.
 */
import type { RouteRecordRaw } from 'vue-router'

export const studyBillRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/mystudybill',
    name: 'profile-mystudybill',
    component: () => import('./StudyBillScreen.vue'),
    meta: { title: '我的学习账单' },
  },
]
