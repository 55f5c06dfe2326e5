/*
 * Gives the one route to the notices, with its screen loaded when first opened.
 */
import type { RouteRecordRaw } from 'vue-router'

export const noticeRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/business-notice',
    name: 'business-notice',
    component: () => import('./BusinessNoticeScreen.vue'),
    meta: { title: '运营公告', keepAlive: true },
  },
]
