/*
 * Registers the route of the map, whose screen is loaded on the first visit.
 */
import type { RouteRecordRaw } from 'vue-router'

export const knowledgeMapRouter = (): RouteRecordRaw[] => [
  {
    path: '/knowledge-map',
    name: 'knowledge-map',
    component: () => import('./KnowledgeMapScreen.vue'),
    meta: { title: '知识图谱', keepAlive: true },
  },
]
