import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const rankRouter = (): RouteRecordRaw[] => [
  { path: '/rank/:homeConfigId?', component: notBuilt, meta: { title: '排行榜', keepAlive: true } },
]
