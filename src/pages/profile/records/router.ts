/*
 * Declares the screens of a member's records as a flat list of routes. Each component is a
 * function that imports its screen, so vue-router loads its code only when the route is first
 * visited. The title and the `keepAlive` flag are mere `meta` data: they take effect through
 * whatever reads them from the current route.
 */
import type { RouteRecordRaw } from 'vue-router'

/**
 * Builds a new list at each call, so a caller may extend its own without changing another's.
 */
export const recordsRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/learnTime',
    name: 'profile-learnTime',
    component: () => import('./LearnTimeScreen.vue'),
    meta: { title: '学习时长', keepAlive: true },
  },
  {
    path: '/profile/myCollection/:id',
    name: 'profile-myCollection',
    // `:id` is a required part of the path: without it the address doesn't match this route.
    component: () => import('./MyCollectionScreen.vue'),
    meta: { title: '我的收藏', keepAlive: true },
  },
  {
    path: '/profile/mycourse',
    name: 'profile-mycourse',
    component: () => import('./MyCourseScreen.vue'),
    meta: { title: '我的课程', keepAlive: true },
  },
  {
    path: '/profile/mysubject',
    name: 'profile-mysubject',
    component: () => import('./MySubjectScreen.vue'),
    meta: { title: '我的专题', keepAlive: true },
  },
  {
    path: '/profile/myknowledge',
    name: 'profile-myknowledge',
    component: () => import('./MyKnowledgeScreen.vue'),
    meta: { title: '我的知识', keepAlive: true },
  },
  {
    path: '/profile/mygensee',
    name: 'profile-mygensee',
    component: () => import('./MyGenseeScreen.vue'),
    meta: { title: '我的直播', keepAlive: true },
  },
  {
    path: '/profile/myexam',
    name: 'profile-myexam',
    component: () => import('./MyExamScreen.vue'),
    meta: { title: '我的考试', keepAlive: true },
  },
  {
    path: '/profile/mycert',
    name: 'profile-mycert',
    component: () => import('./MyCertScreen.vue'),
    meta: { title: '我的证书', keepAlive: true },
  },
  {
    path: '/profile/myresearch',
    name: 'profile-myresearch',
    component: () => import('./MyResearchScreen.vue'),
    meta: { title: '我的调研', keepAlive: true },
  },
  {
    path: '/profile/myclass',
    name: 'profile-myclass',
    component: () => import('./MyClassScreen.vue'),
    meta: { title: '我的班级', keepAlive: true },
  },
  {
    path: '/profile/externalaCtivity',
    name: 'profile-externalaCtivity',
    // Route names are matched letter for letter, so navigation by name needs the capital C.
    component: () => import('./ExternalActivityScreen.vue'),
    meta: { title: '外部活动', keepAlive: true },
  },
]
