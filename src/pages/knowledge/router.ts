/*
 * Registers the screens for the list, the detail and an address, each loaded on its first visit.
 * Only the list is marked to be kept alive.
 */
import type { RouteRecordRaw } from 'vue-router'

export const knowledgeRouter = (): RouteRecordRaw[] => [
  {
    path: '/knowledge',
    name: 'konwledge',
    component: () => import('./list/KnowledgeListScreen.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/knowledge/detail/:id',
    name: 'knowledge-detail-index',
    component: () => import('./detail/KnowledgeDetailScreen.vue'),
  },
  {
    path: '/knowledgeUrl',
    name: 'knowledge-url',
    component: () => import('./detail/KnowledgeUrlScreen.vue'),
  },
]
