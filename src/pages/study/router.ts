/*
 * Lists the routes of courses and subjects with the screens they show. Each component is a
 * function that imports it, so the code of a screen is loaded when its route is first visited.
 * Other modules go to several of these routes by name, so a name has to change together with its
 * callers.
 */
import type { RouteRecordRaw } from 'vue-router'
import { courseDetail } from './courseDetail'

export const courseRouter = (): RouteRecordRaw[] => [
  {
    path: '/study/course/index',
    name: 'course-list',
    component: () => import('./course/list/CourseListScreen.vue'),
    meta: { title: '课程', keepAlive: true },
  },
  courseDetail,
  {
    path: '/study/course/preview/:id',
    name: 'course-detail-preview',
    component: () => import('./course/detail/CoursePreviewScreen.vue'),
  },
  {
    path: '/study/subject/index',
    name: 'study-subject-list',
    component: () => import('./subject/list/SubjectListScreen.vue'),
    meta: { title: '专题', keepAlive: true },
  },
  {
    path: '/study/subject/detail/:id',
    name: 'subject-detail-index',
    component: () => import('./subject/detail/SubjectDetailScreen.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/study/subject/game/:id',
    name: 'subject-detail-game',
    // The subject page replaces itself with this route once it learns that the subject is a level
    // map, handing on the same id.
    component: () => import('./subject/game/LevelMapScreen.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/study/subject/album',
    name: 'subject-photo-album',
    component: () => import('./subject/SubjectAlbumScreen.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/study/subject/download/:id/:name/:type',
    name: 'subject-details-download',
    // All three parameters are required, which is why attachmentRoute puts the id in place of an
    // empty name.
    component: () => import('./subject/SubjectFileScreen.vue'),
    meta: { title: '资料下载' },
  },
  { path: '/subject', component: () => import('./subject/SubjectFileScreen.vue') },
  {
    path: '/study/CoursePDF/:id/:fileName',
    name: 'CoursePDF',
    component: () => import('./components/CoursePDF.vue'),
  },
  {
    path: '/study/courseUrl',
    name: 'CourseUrl',
    // The path has no parameters: for a package, useLearning passes the ids, the name and the
    // section type as a query.
    component: () => import('./components/CourseUrl.vue'),
  },
  {
    path: '/AudioSceen',
    name: 'AudioSceen',
    component: () => import('./course/detail/AudioSceen.vue'),
  },
  {
    path: '/reply/:commentId/:title/:businessId/:businessType',
    name: 'reply',
    component: () => import('@/components/comment/ReplyList.vue'),
    meta: { title: '讨论详情' },
  },
]
