/*
 * Gives the route of the download list, whose screen is loaded when first entered.
 */
import type { RouteRecordRaw } from 'vue-router'

export const downloadRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/myDownload',
    name: 'profile-myDownload',
    component: () => import('./DownloadScreen.vue'),
    meta: { title: '我的下载' },
  },
]
