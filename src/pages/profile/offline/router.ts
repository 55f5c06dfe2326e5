/*
 * Declares one route, whose screen is loaded only when it is first visited.
 */
import type { RouteRecordRaw } from 'vue-router'

export const offlineRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/offline/:url:id:type:resType:noTimeFlag',
    name: 'profile-offline',
    component: () => import('./OfflineScreen.vue'),
    meta: { title: '离线学习' },
  },
]
