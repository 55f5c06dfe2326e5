/*
 * Gives the router its two dashboard routes, whose screens are imported only when a route is first
 * visited.
 */
import type { RouteRecordRaw } from 'vue-router'

export const dashboardRouter = (): RouteRecordRaw[] => [
  {
    path: '/dashIndex/:id',
    name: 'dashIndex',
    component: () => import('./board/DashIndexScreen.vue'),
    meta: { title: '' },
  },
  {
    path: '/dashList',
    name: 'dashList',
    component: () => import('./list/DashListScreen.vue'),
    meta: { title: '', keepAlive: true },
  },
]
