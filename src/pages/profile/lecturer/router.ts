/*
 * Lists the routes to the lecturer's page and to the editing of the description, which needs an id
 * in its path; each screen is loaded when first opened.
 */
import type { RouteRecordRaw } from 'vue-router'

export const lecturerRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/lecturer',
    name: 'profile-lecturer',
    component: () => import('./MyLecturerScreen.vue'),
    meta: { title: '我是讲师', keepAlive: true },
  },
  {
    path: '/profile/lecturerEdit/:id',
    name: 'profile-lecturerEdit',
    component: () => import('./MyLecturerEditScreen.vue'),
    meta: { title: '编辑简介' },
  },
]
