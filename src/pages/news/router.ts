import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

export const newsRouter = (): RouteRecordRaw[] => [
  {
    path: '/news/:id',
    name: 'news',
    component: notBuilt,
    meta: { title: '新闻资讯', keepAlive: true },
  },
  {
    path: '/business-news/:id',
    name: 'business-news',
    component: notBuilt,
    meta: { title: '新闻资讯', keepAlive: true },
  },
]
