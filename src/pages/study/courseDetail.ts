import type { RouteRecordRaw } from 'vue-router'

/** Apart from its neighbours: links open it. */
export const courseDetail: RouteRecordRaw = {
  path: '/study/course/detail/:id/:type?/:isRequired?',
  name: 'course-detail-index',
  component: () => import('./course/detail/CourseDetailScreen.vue'),
  meta: { keepAlive: true },
}
