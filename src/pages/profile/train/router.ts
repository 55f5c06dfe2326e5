import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const classAdminRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/train',
    name: 'profile-train',
    component: notBuilt,
    meta: { title: '我是班主任', keepAlive: true },
  },
  {
    path: '/profile/train/enlists/:classId',
    name: 'profile-enlists',
    component: notBuilt,
    meta: { title: '报名情况', keepAlive: true },
  },
  {
    path: '/profile/train/enlistInfo',
    name: 'profile-enlistInfo',
    component: notBuilt,
    meta: { title: '详情', keepAlive: true },
  },
  {
    path: '/profile/train/trainees/:classId/:status',
    name: 'profile-trainees',
    redirect: { name: 'profile-trainees-phonebook' },
    component: notBuilt,
    meta: { title: '学员管理', keepAlive: true },
    children: [
      {
        path: 'phonebook',
        name: 'profile-trainees-phonebook',
        component: notBuilt,
        meta: { title: '学员通讯录', keepAlive: false },
      },
      {
        path: 'group',
        name: 'profile-trainees-group',
        component: notBuilt,
        meta: { title: '分组管理', keepAlive: false },
      },
      {
        path: 'report',
        name: 'profile-trainees-report',
        component: notBuilt,
        meta: { title: '提报明细', keepAlive: false },
      },
    ],
  },
  {
    path: '/profile/train/groupList/:id/:title/:classId',
    name: 'profile-trainees-groupList',
    component: notBuilt,
  },
  {
    path: '/profile/train/traineesDetail',
    name: 'profile-trainees-detail',
    component: notBuilt,
    meta: { title: '成员信息', keepAlive: true },
  },
  {
    path: '/profile/train/sign/:classId',
    name: 'profile-sign',
    component: notBuilt,
    meta: { title: '考勤管理', keepAlive: true },
  },
  {
    path: '/profile/train/signDetail/:id/:classId',
    name: 'profile-sign-Detail',
    component: notBuilt,
    meta: { title: '签到名称', keepAlive: true },
  },
  {
    path: '/profile/train/signReport/:classId',
    name: 'profile-sign-Report',
    component: notBuilt,
    meta: { title: '签到名称', keepAlive: true },
  },
  {
    path: '/profile/train/leave/:id',
    name: 'profile-train-leave',
    component: notBuilt,
    meta: { title: '待审核名单' },
  },
  {
    path: '/profile/train/leaveUpdate/:id',
    name: 'profile-train-leaveUpdate',
    component: notBuilt,
    meta: { title: '请假审批', keepAlive: true },
  },
]
