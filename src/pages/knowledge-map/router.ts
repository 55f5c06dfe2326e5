import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

export const knowledgeMapRouter = (): RouteRecordRaw[] => [
  {
    path: '/knowledge-map',
    name: 'knowledge-map',
    component: notBuilt,
    meta: { title: '知识图谱', keepAlive: true },
  },
]
