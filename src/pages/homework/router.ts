/*
 * Declares the routes for viewing, scoring and editing homework, whose screens are imported on
 * demand, so that their code is loaded when a route is first entered.
 */
import type { RouteRecordRaw } from 'vue-router'

export const homeworkRouter = (): RouteRecordRaw[] => [
  {
    path: '/workDetails/:id/:taskId',
    name: 'workDetails',
    component: () => import('./WorkDetailsScreen.vue'),
    meta: { title: '作业详情' },
  },
  {
    path: '/score/:id',
    name: 'score',
    component: () => import('./WorkScoreScreen.vue'),
    meta: { title: ' ' },
  },
  {
    path: '/workEdit/:taskId',
    name: 'workEdit',
    component: () => import('./WorkEditScreen.vue'),
    meta: { title: '提交作业' },
  },
]
