/*
 * Routes for whoever leads a class: enrolments, trainees with their groups, attendance and
 * requests for leave. Most screens get the class or record from the address, which lets them be
 * opened again from it. `meta` gives the title and whether a screen is to be kept alive.
 */
import type { RouteRecordRaw } from 'vue-router'

export const classAdminRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/train',
    name: 'profile-train',
    component: () => import('./LedClassesScreen.vue'),
    meta: { title: '我是班主任', keepAlive: true },
  },
  {
    path: '/profile/train/enlists/:classId',
    name: 'profile-enlists',
    component: () => import('./EnlistsScreen.vue'),
    meta: { title: '报名情况', keepAlive: true },
  },
  {
    path: '/profile/train/enlistInfo',
    name: 'profile-enlistInfo',
    component: () => import('./EnlistInfoScreen.vue'),
    // Its address names nobody: kept, it would show one person in place of the next.
    meta: { title: '详情' },
  },
  {
    path: '/profile/train/trainees/:classId/:status',
    name: 'profile-trainees',
    redirect: { name: 'profile-trainees-phonebook' },
    // The frame around the three tabs below. The redirect names no params, as Vue Router carries
    // them over: `/profile/train/trainees/5/7` ends at `/profile/train/trainees/5/7/phonebook`.
    component: () => import('./TraineesScreen.vue'),
    meta: { title: '学员管理', keepAlive: true },
    children: [
      {
        path: 'phonebook',
        name: 'profile-trainees-phonebook',
        // Vue Router merges `meta` from parent to child, so without its own `false` a tab would
        // take over the parent's `keepAlive: true`.
        component: () => import('./PhonebookTab.vue'),
        meta: { title: '学员通讯录', keepAlive: false },
      },
      {
        path: 'group',
        name: 'profile-trainees-group',
        component: () => import('./GroupTab.vue'),
        meta: { title: '分组管理', keepAlive: false },
      },
      {
        path: 'report',
        name: 'profile-trainees-report',
        component: () => import('./ReportTab.vue'),
        meta: { title: '提报明细', keepAlive: false },
      },
    ],
  },
  {
    path: '/profile/train/groupList/:id/:title/:classId',
    name: 'profile-trainees-groupList',
    // The title is a part of this address. Navigation by name encodes it, but a path put together
    // by hand has to encode a slash in it, or the route doesn't match.
    component: () => import('./GroupMembersScreen.vue'),
  },
  {
    path: '/profile/train/traineesDetail',
    name: 'profile-trainees-detail',
    // This address has no id either, so the screen isn't marked to be kept.
    component: () => import('./TraineeDetailScreen.vue'),
    meta: { title: '成员信息' },
  },
  {
    path: '/profile/train/sign/:classId',
    name: 'profile-sign',
    component: () => import('./LedSignsScreen.vue'),
    meta: { title: '考勤管理', keepAlive: true },
  },
  {
    path: '/profile/train/signDetail/:id/:classId',
    name: 'profile-sign-Detail',
    component: () => import('./SignDetailScreen.vue'),
    meta: { title: '签到名称' },
  },
  {
    path: '/profile/train/signReport/:classId',
    name: 'profile-sign-Report',
    component: () => import('./SignReportScreen.vue'),
    meta: { title: '签到名称' },
  },
  {
    path: '/profile/train/leave/:id',
    name: 'profile-train-leave',
    component: () => import('./LeaveScreen.vue'),
    meta: { title: '待审核名单', keepAlive: true },
  },
  {
    path: '/profile/train/leaveUpdate/:id',
    name: 'profile-train-leaveUpdate',
    component: () => import('./LeaveUpdateScreen.vue'),
    meta: { title: '请假审批' },
  },
]
