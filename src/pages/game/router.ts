/*
 * Lists the routes of the quiz game, from its home through games, levels and questions to the
 * result, the review and the ranking. Each screen is imported when its route is first visited.
 * What a screen must know of the play stands in the path; only the ranking can do without its
 * `gameId`, so one route serves with a game and without.
 */
import type { RouteRecordRaw } from 'vue-router'

export const gameRouter = (): RouteRecordRaw[] => [
  {
    path: '/game',
    name: 'game',
    component: () => import('./GameHomeScreen.vue'),
    meta: { title: '答题游戏' },
  },
  {
    path: '/gameList/:type',
    name: 'gameList',
    component: () => import('./GameListScreen.vue'),
    meta: { title: '游戏列表', keepAlive: true },
  },
  {
    path: '/gameSectionList/:gameId',
    name: 'gameSectionList',
    component: () => import('./SectionListScreen.vue'),
    meta: { title: '关卡列表' },
  },
  {
    path: '/gameQuestion/:gameId/:order/:type',
    name: 'gameQuestion',
    component: () => import('./QuestionScreen.vue'),
    meta: { title: '答题' },
  },
  {
    path: '/gameFinish/:gameId/:type/:status',
    name: 'gameFinish',
    component: () => import('./FinishScreen.vue'),
    meta: { title: '答题完成' },
  },
  {
    path: '/gameReview/:gameId',
    name: 'gameReview',
    component: () => import('./GameReviewScreen.vue'),
    meta: { title: '本关回顾' },
  },
  {
    path: '/gameRank/:type/:gameId?',
    name: 'gameRank',
    component: () => import('./GameRankScreen.vue'),
    meta: { title: '排行榜' },
  },
]
