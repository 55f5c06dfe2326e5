/*
 * Gives the routes of the competitions as a fresh array on each call, with a dynamic import for
 * each screen. Two paths begin with /match/reply/ and are kept apart by their length: one takes a
 * single id, the other four values. Their names, match-reply and matchReply, are just as close, so
 * a push by name needs care.
 */
import type { RouteRecordRaw } from 'vue-router'

export const matchRouter = (): RouteRecordRaw[] => [
  {
    path: '/match/index',
    name: 'match-index',
    component: () => import('./MatchHomeScreen.vue'),
    meta: { title: '赛事', keepAlive: true },
  },
  {
    path: '/match/detail/:id',
    name: 'match-detail',
    component: () => import('./MatchDetailScreen.vue'),
    meta: { title: '赛事详情', keepAlive: true },
  },
  {
    path: '/match/reply/:id',
    name: 'match-reply',
    component: () => import('./MatchReplyScreen.vue'),
    meta: { title: '参与讨论' },
  },
  {
    path: '/match/awardWorks/:id',
    name: 'match-awardWorks',
    component: () => import('./AwardWorksScreen.vue'),
    meta: { title: '获奖作品', keepAlive: true },
  },
  {
    path: '/match/prizeList/:id',
    name: 'match-prizeList',
    component: () => import('./MatchPrizesScreen.vue'),
    meta: { title: '奖品展示' },
  },
  {
    path: '/match/worksList/:id',
    name: 'match-worksList',
    component: () => import('./WorksListScreen.vue'),
    meta: { title: '作品展示', keepAlive: true },
  },
  {
    path: '/match/worksDetail/:id',
    name: 'match-worksDetail',
    component: () => import('./WorksDetailScreen.vue'),
    meta: { title: '作品详情', keepAlive: true },
  },
  {
    path: '/match/reply/:commentId/:title/:businessId/:businessType',
    name: 'matchReply',
    // All four values are required parts of the path, so the router refuses to build the address
    // when one of them, such as the title, is empty.
    component: () => import('@/components/comment/ReplyList.vue'),
    meta: { title: '讨论详情' },
  },
]
