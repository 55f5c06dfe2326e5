/*
 * Lists the routes to a member's posts: a view with two tabs as child routes, and the description
 * of one post. The bare parent path redirects to the first tab.
 */
import type { RouteRecordRaw } from 'vue-router'
import { texts } from '@/i18n'

/** The tabs of a member's posts; each opens a child route. */
const tabs = () => ({
  titles: [
    { title: texts.profileStrings.myJobs.job, routerName: 'profileJob' },
    { title: texts.profileStrings.myJobs.jobProgress, routerName: 'profileProgress' },
  ],
})

export const jobsRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/jobs',
    name: 'profileJobs',
    redirect: { name: 'profileJob' },
    // The props are a function, so the tab titles are read from the texts when the route is shown,
    // not when this list is built.
    component: () => import('@/components/tabs/TabView.vue'),
    props: tabs,
    meta: { keepAlive: true },
    children: [
      {
        path: 'job',
        name: 'profileJob',
        component: () => import('./OwnPostScreen.vue'),
        meta: { titleKey: 0, keepAlive: true },
      },
      {
        path: 'progress',
        name: 'profileProgress',
        // titleKey counts from 0 in the order of the titles in tabs; moving one means moving the
        // other.
        component: () => import('./DevelopmentPostsScreen.vue'),
        meta: { titleKey: 1, keepAlive: true },
      },
    ],
  },
  {
    path: '/profile/manual/:id',
    name: 'profileManual',
    component: () => import('./ManualScreen.vue'),
    meta: { title: '岗位说明书' },
  },
]
