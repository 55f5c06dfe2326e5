/*
 * Builds the records for the three vote screens, each fetched by a dynamic import when its route
 * is entered. Only the list is marked `keepAlive`; starting a vote and its details are not.
 */
import type { RouteRecordRaw } from 'vue-router'

export const voteRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/list/:id',
    name: 'profile-list',
    component: () => import('./VoteListScreen.vue'),
    meta: { title: '投票列表', keepAlive: true },
  },
  {
    path: '/profile/initiateVote/:type/:id',
    name: 'profile-initiateVote',
    component: () => import('./InitiateVoteScreen.vue'),
    meta: { title: '发起投票', keepAlive: false },
  },
  {
    path: '/profile/voteDetail/:type/:id',
    name: 'profile-voteDetail',
    component: () => import('./VoteDetailScreen.vue'),
    meta: { title: '投票详情', keepAlive: false },
  },
]
