/*
 * Route of the member's tasks, marked in its `meta` to be kept alive.
 */
import type { RouteRecordRaw } from 'vue-router'

export const tasksRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/mytasks',
    name: 'profile-mytasks',
    component: () => import('./MyTasksScreen.vue'),
    meta: { title: '我的任务', keepAlive: true },
  },
]
