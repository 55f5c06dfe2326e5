/*
 * Builds the route of the ranking, whose `homeConfigId` may be left out.
 */
import type { RouteRecordRaw } from 'vue-router'

export const rankRouter = (): RouteRecordRaw[] => [
  {
    path: '/rank/:homeConfigId?',
    component: () => import('./RankScreen.vue'),
    meta: { title: '排行榜', keepAlive: true },
  },
]
