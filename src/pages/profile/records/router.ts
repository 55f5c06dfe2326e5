import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const recordsRouter = (): RouteRecordRaw[] => [
  {
    path: '/profile/learnTime',
    name: 'profile-learnTime',
    component: notBuilt,
    meta: { title: '学习时长', keepAlive: true },
  },
  {
    path: '/profile/myCollection/:id',
    name: 'profile-myCollection',
    component: notBuilt,
    meta: { title: '我的收藏', keepAlive: true },
  },
  {
    path: '/profile/mycourse',
    name: 'profile-mycourse',
    component: notBuilt,
    meta: { title: '我的课程', keepAlive: true },
  },
  {
    path: '/profile/mysubject',
    name: 'profile-mysubject',
    component: notBuilt,
    meta: { title: '我的专题', keepAlive: true },
  },
  {
    path: '/profile/myknowledge',
    name: 'profile-myknowledge',
    component: notBuilt,
    meta: { title: '我的知识', keepAlive: true },
  },
  {
    path: '/profile/mygensee',
    name: 'profile-mygensee',
    component: notBuilt,
    meta: { title: '我的直播', keepAlive: true },
  },
  {
    path: '/profile/myexam',
    name: 'profile-myexam',
    component: notBuilt,
    meta: { title: '我的考试', keepAlive: true },
  },
  {
    path: '/profile/mycert',
    name: 'profile-mycert',
    component: notBuilt,
    meta: { title: '我的证书', keepAlive: true },
  },
  {
    path: '/profile/myresearch',
    name: 'profile-myresearch',
    component: notBuilt,
    meta: { title: '我的调研', keepAlive: true },
  },
  {
    path: '/profile/myclass',
    name: 'profile-myclass',
    component: notBuilt,
    meta: { title: '我的班级', keepAlive: true },
  },
  {
    path: '/profile/externalaCtivity',
    name: 'profile-externalaCtivity',
    component: notBuilt,
    meta: { title: '外部活动', keepAlive: false },
  },
]
