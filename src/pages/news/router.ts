/*
 * Two news routes, both loaded on demand and marked `keepAlive`; the `id` in the path says whose
 * news is listed.
 */
import type { RouteRecordRaw } from 'vue-router'

export const newsRouter = (): RouteRecordRaw[] => [
  {
    path: '/news/:id',
    name: 'news',
    component: () => import('./NewsScreen.vue'),
    meta: { title: '新闻资讯', keepAlive: true },
  },
  {
    path: '/business-news/:id',
    name: 'business-news',
    component: () => import('./BusinessNewsScreen.vue'),
    meta: { title: '新闻资讯', keepAlive: true },
  },
]
