/*
 * Lists the routes of the question and topic screens, built anew at each call. Every screen is
 * imported only when its route is first visited, which keeps it out of the initial load.
 * Parameters in a path are all mandatory, and some screens carry `keepAlive` in their meta data.
 */
import type { RouteRecordRaw } from 'vue-router'

export const askRouter = (): RouteRecordRaw[] => [
  {
    path: '/ask',
    name: 'ask',
    component: () => import('./home/AskHomeScreen.vue'),
    meta: { title: 'Orlune', keepAlive: true },
  },
  {
    path: '/topicSquare/:pushType',
    name: 'topicSquare',
    component: () => import('./topic/TopicSquareScreen.vue'),
    meta: { title: '话题广场', keepAlive: true },
  },
  {
    path: '/topicDetails/:id',
    name: 'topicDetails',
    component: () => import('./topic/TopicScreen.vue'),
    meta: { title: '话题详情', keepAlive: true },
  },
  {
    path: '/putQuestion/:handleFlag/:typeFlag',
    name: 'putQuestion',
    component: () => import('./editor/EditorScreen.vue'),
    meta: { title: ' ' },
  },
  {
    path: '/writeArticl/:handleFlag/:typeFlag',
    name: 'writeArticl',
    // The same screen as for `putQuestion`, with the same parameters: only the route's name and
    // path differ.
    component: () => import('./editor/EditorScreen.vue'),
    meta: { title: ' ' },
  },
  {
    path: '/share/:handleFlag/:id/:type',
    name: 'share',
    // Unlike the two routes above, this one has an id, between the flag and the type.
    component: () => import('./editor/ShareScreen.vue'),
    meta: { title: ' ' },
  },
  {
    path: '/tabelManage',
    name: 'tabelManage',
    // The path names no draft: `useTags` puts the open one's name into the store.
    component: () => import('./editor/TagChooserScreen.vue'),
    meta: { title: ' ' },
  },
  {
    path: '/customTag',
    name: 'customTag',
    component: () => import('./editor/CustomTagScreen.vue'),
    meta: { title: '' },
  },
  {
    path: '/tagSearch/:searchType',
    name: 'tagSearch',
    component: () => import('./editor/TagSearchScreen.vue'),
    meta: { title: '' },
  },
  {
    path: '/expertDetails/:id',
    name: 'expertDetails',
    // The id is that of the expert's member, not of the expert: the page's test opens 5 for the
    // expert `e5`.
    component: () => import('./expert/ExpertScreen.vue'),
    meta: { title: '专家详情', keepAlive: true },
  },
  {
    path: '/qDetails/:id/:type',
    name: 'qDetails',
    // Both parameters are needed: `/qDetails/7` alone doesn't match.
    component: () => import('./content/ContentScreen.vue'),
    meta: { title: '问题详情', keepAlive: true },
  },
  {
    path: '/sendMessage/:id/:type/:from',
    name: 'sendMessage',
    component: () => import('./editor/SendMessageScreen.vue'),
    meta: { title: ' ' },
  },
  {
    path: '/dDetails/:id/:type',
    name: 'dDetails',
    // Not marked `keepAlive`, unlike the question's page.
    component: () => import('./content/DiscussionScreen.vue'),
    meta: { title: '讨论详情' },
  },
  {
    path: '/askfiler/:id/:type',
    name: 'AskFiler',
    // Names are case-sensitive, and this one is written with capitals, unlike its path.
    component: () => import('./content/FileScreen.vue'),
    meta: { title: '' },
  },
  {
    path: '/reward',
    name: 'reward',
    component: () => import('@/components/reward/RewardDetails.vue'),
    meta: { title: '' },
  },
  {
    path: '/subscribeSummary',
    name: 'subscribeSummary',
    component: () => import('./expert/SubscribeSummaryScreen.vue'),
    meta: { title: '' },
  },
]
