import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const ownAskRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/expert',
    name: 'profile-expert',
    component: notBuilt,
    meta: { title: '我是专家', keepAlive: true },
  },
  { path: '/profile/tags', name: 'profile-tags', component: notBuilt, meta: { title: '选择话题' } },
  { path: '/profile/tagsSearch', name: 'profileTagsSearch', component: notBuilt },
  {
    path: '/profile/myAsk',
    name: 'profile-ask',
    component: notBuilt,
    meta: { title: '我的Orlune', keepAlive: true },
  },
  {
    path: '/profile/myAskContent',
    name: 'profile-myAskContent',
    component: notBuilt,
    meta: { title: '我关注的内容', keepAlive: true },
  },
  {
    path: '/profile/myAskExpert',
    name: 'profile-myAskExpert',
    component: notBuilt,
    meta: { title: '我关注的专家' },
  },
  {
    path: '/profile/myAskQuestion',
    name: 'profile-myAskQuestion',
    component: notBuilt,
    meta: { title: '我的提问', keepAlive: true },
  },
  {
    path: '/profile/myAskArticle',
    name: 'profile-myAskArticle',
    component: notBuilt,
    meta: { title: '我的文章', keepAlive: true },
  },
  {
    path: '/profile/myAskAnswer',
    name: 'profile-myAskAnswer',
    component: notBuilt,
    meta: { title: '我的回答', keepAlive: true },
  },
  {
    path: '/profile/myManagement',
    name: 'profile-myManagement',
    component: notBuilt,
    meta: { title: '我的管理', keepAlive: true },
  },
  {
    path: '/profile/reportAudit/:id/:type/:auditStatus',
    name: 'profile-reportAudit',
    component: notBuilt,
    meta: { title: '举报审核' },
  },
  {
    path: '/profile/mySubscribe',
    name: 'profile-mySubscribe',
    component: notBuilt,
    meta: { title: '', keepAlive: true },
  },
  {
    path: '/profile/reward',
    name: 'profile-reward',
    component: notBuilt,
    meta: { title: '', keepAlive: true },
  },
  {
    path: '/profile/receivedAndGivenReward',
    name: 'profile-receivedAndGivenReward',
    component: notBuilt,
    meta: { title: '', keepAlive: true },
  },
]
