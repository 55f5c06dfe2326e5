/*
 * Lists the routes of the member's question-and-answer pages as plain records for vue-router. The
 * list comes from a function, so a caller gets a new array at each call. Each screen is imported
 * inside an arrow function, so its code is fetched when the route is first entered and not when
 * the list is built. The meta fields are only stored here; what they bring about is up to the code
 * that reads them.
 */
import type { RouteRecordRaw } from 'vue-router'

export const ownAskRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/expert',
    name: 'profile-expert',
    component: () => import('./OwnExpertScreen.vue'),
    meta: { title: '我是专家', keepAlive: true },
  },
  {
    path: '/profile/tags',
    name: 'profile-tags',
    component: () => import('./ExpertTagsScreen.vue'),
    meta: { title: '选择话题' },
  },
  {
    path: '/profile/tagsSearch',
    name: 'profileTagsSearch',
    component: () => import('./ExpertTagsSearchScreen.vue'),
  },
  {
    path: '/profile/myAsk',
    name: 'profile-ask',
    component: () => import('./OwnAskScreen.vue'),
    meta: { title: '我的Orlune', keepAlive: true },
  },
  {
    path: '/profile/myAskContent',
    name: 'profile-myAskContent',
    // Followed content, questions, articles and answers load this same screen. The records pass it
    // no props, so the current route is what tells the four apart.
    component: () => import('./OwnPostsScreen.vue'),
    meta: { title: '我关注的内容', keepAlive: true },
  },
  {
    path: '/profile/myAskExpert',
    name: 'profile-myAskExpert',
    component: () => import('./FollowedExpertsScreen.vue'),
    meta: { title: '我关注的专家', keepAlive: true },
  },
  {
    path: '/profile/myAskQuestion',
    name: 'profile-myAskQuestion',
    component: () => import('./OwnPostsScreen.vue'),
    meta: { title: '我的提问', keepAlive: true },
  },
  {
    path: '/profile/myAskArticle',
    name: 'profile-myAskArticle',
    component: () => import('./OwnPostsScreen.vue'),
    meta: { title: '我的文章', keepAlive: true },
  },
  {
    path: '/profile/myAskAnswer',
    name: 'profile-myAskAnswer',
    component: () => import('./OwnPostsScreen.vue'),
    meta: { title: '我的回答', keepAlive: true },
  },
  {
    path: '/profile/myManagement',
    name: 'profile-myManagement',
    component: () => import('./ManagementScreen.vue'),
    meta: { title: '我的管理', keepAlive: true },
  },
  {
    path: '/profile/reportAudit/:id/:type/:auditStatus',
    name: 'profile-reportAudit',
    // None of the three params is optional. They arrive as strings: /profile/reportAudit/7/2/0
    // gives id '7', type '2' and auditStatus '0', whereas useReview takes its type and status as
    // numbers.
    component: () => import('./ReviewScreen.vue'),
    meta: { title: '举报审核' },
  },
  {
    path: '/profile/mySubscribe',
    name: 'profile-mySubscribe',
    component: () => import('./SubscriptionsScreen.vue'),
    meta: { title: '', keepAlive: true },
  },
  {
    path: '/profile/reward',
    name: 'profile-reward',
    component: () => import('./RewardsScreen.vue'),
    meta: { title: '', keepAlive: true },
  },
  {
    path: '/profile/receivedAndGivenReward',
    name: 'profile-receivedAndGivenReward',
    component: () => import('./RewardListScreen.vue'),
    meta: { title: '', keepAlive: true },
  },
]
