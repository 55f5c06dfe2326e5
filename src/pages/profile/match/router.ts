/*
 * Lists the routes to a member's competitions, works and tasks as a juror. Each screen is loaded
 * when its route is first opened, and the ids it needs are in the path.
 */
import type { RouteRecordRaw } from 'vue-router'

export const ownMatchRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/mymatch',
    name: 'profile-mymatch',
    component: () => import('./MyMatchScreen.vue'),
    meta: { title: '我的竞赛' },
  },
  {
    path: '/profile/myjudges',
    name: 'profile-myjudges',
    component: () => import('./MyJudgesScreen.vue'),
    meta: { title: '我是评委', keepAlive: true },
  },
  {
    path: '/profile/myworks',
    name: 'profile-myworks',
    component: () => import('./MyWorksScreen.vue'),
    meta: { title: '我的作品', keepAlive: true },
  },
  {
    path: '/profile/editworks/:id',
    name: 'profile-editworks',
    component: () => import('./EditWorksScreen.vue'),
    meta: { title: '编辑作品' },
  },
  {
    path: '/profile/matchlist',
    name: 'profile-matchlist',
    component: () => import('./MatchListScreen.vue'),
    meta: { title: '我的赛事', keepAlive: true },
  },
  {
    path: '/profile/scoretab/:id/:tabId',
    name: 'profile-scoretab',
    // Both parts are needed: "/profile/scoretab/7" without a tabId doesn't match.
    component: () => import('./ScoreTabScreen.vue'),
    meta: { title: '评分表评分' },
  },
  {
    path: '/profile/scoreNum/:businessId/:type/:judgesOnce',
    name: 'profile-scorenum',
    // Parameters arrive as strings: "/profile/scoreNum/12/1/0" gives judgesOnce "0", which is
    // truthy, so it must be compared or converted before it is used as a yes or no.
    component: () => import('./ScoreNumScreen.vue'),
    meta: { title: '评委评分' },
  },
]
