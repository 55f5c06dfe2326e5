/*
 * Routes of the message, agency, mention and notice pages, each loading its screen by a dynamic
 * import when it is needed. The lists carry `keepAlive`, while the details of one notice,
 * addressed by `id`, don't.
 */
import type { RouteRecordRaw } from 'vue-router'

export const messageRouter = (): RouteRecordRaw[] => [
  {
    path: '/message',
    name: 'message',
    component: () => import('./MessageScreen.vue'),
    meta: { title: '消息', keepAlive: true },
  },
  {
    path: '/message/details/:id',
    name: 'message-details-id',
    component: () => import('./notice/NoticeScreen.vue'),
    meta: { title: '消息详情' },
  },
  {
    path: '/agency',
    name: 'agency',
    component: () => import('./agency/AgencyScreen.vue'),
    meta: { title: '待办', keepAlive: true },
  },
  {
    path: '/my',
    name: 'my',
    component: () => import('./mentions/MentionsScreen.vue'),
    meta: { title: '@我的', keepAlive: true },
  },
  {
    path: '/notice',
    name: 'notice',
    component: () => import('./notice/NoticeListScreen.vue'),
    meta: { title: '通知', keepAlive: true },
  },
]
