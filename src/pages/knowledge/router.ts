import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

export const knowledgeRouter = (): RouteRecordRaw[] => [
  {
    path: '/knowledge',
    name: 'konwledge',
    component: () => import('./list/KnowledgeListScreen.vue'),
    meta: { keepAlive: true },
  },
  { path: '/knowledge/detail/:id', name: 'knowledge-detail-index', component: notBuilt },
  { path: '/knowledgeUrl', name: 'knowledge-url', component: notBuilt },
]
