/*
 * Routes of the list of subordinates and of a single one's page. They stand side by side, so the
 * detail replaces the list instead of rendering inside it.
 */
import type { RouteRecordRaw } from 'vue-router'

export const subordinateRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/mySubordinate',
    name: 'profile-mySubordinate',
    component: () => import('./SubordinateListScreen.vue'),
    meta: { title: '我的下属', keepAlive: true },
  },
  {
    path: '/profile/subordinate/detail',
    name: 'profile-mySubordinate-detail',
    component: () => import('./SubordinateDetailScreen.vue'),
    meta: { title: '下属主页', keepAlive: true },
  },
]
