import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/view/notBuilt'

export const trainRouter = (): RouteRecordRaw[] => [
  { path: '/class/signup/:id', name: 'signup', component: notBuilt, meta: { title: '班级报名' } },
  {
    path: '/classdetails/:id',
    name: 'classDetails',
    component: notBuilt,
    meta: { title: '班级详情', keepAlive: true },
  },
  {
    path: '/class/todo/:id',
    name: 'todo',
    component: notBuilt,
    meta: { title: '任务清单', keepAlive: true },
  },
  { path: '/class/info/:id', name: 'info', component: notBuilt, meta: { title: '班级信息' } },
  {
    path: '/class/jobList/:id',
    name: 'joblist',
    component: notBuilt,
    meta: { title: '作业列表', keepAlive: true },
  },
  {
    path: '/class/calendar/:id',
    name: 'calendar',
    component: notBuilt,
    meta: { title: '课程表', keepAlive: true },
  },
  {
    path: '/class/resources/:id',
    name: 'resources',
    component: notBuilt,
    meta: { title: '在线课程' },
  },
  { path: '/class/sign/:id', name: 'sign', component: notBuilt, meta: { title: '签到' } },
  { path: '/class/exam/:id', name: 'class-exam', component: notBuilt, meta: { title: '考试' } },
  {
    path: '/class/research/:id',
    name: 'class-research',
    component: notBuilt,
    meta: { title: '调研' },
  },
  {
    path: '/class/classBook/:id',
    name: 'classBook',
    component: notBuilt,
    meta: { title: '同学录' },
  },
  {
    path: '/class/askLeave/:start/:end',
    name: 'askLeave',
    component: notBuilt,
    meta: { title: '请假条' },
  },
  { path: '/class/signState/:signId', name: 'signState', component: notBuilt },
  { path: '/class/report/:id', name: 'report', component: notBuilt, meta: { title: '提报详情' } },
  {
    path: '/class/reportAdd/:id',
    name: 'reportAdd',
    component: notBuilt,
    meta: { title: '添加提报人员' },
  },
  {
    path: '/class/discuss/:id',
    name: 'classDiscuss',
    component: notBuilt,
    meta: { title: '班级讨论' },
  },
  { path: '/class/task', name: 'classTask', component: notBuilt, meta: { title: '作业' } },
  {
    path: '/class/rankinglist/:id/:rankingRule',
    name: 'rankinglist',
    component: notBuilt,
    meta: { title: '排行榜' },
  },
  {
    path: '/class/classAlbum/:id',
    name: 'classAlbum',
    component: notBuilt,
    meta: { title: '班级相册', keepAlive: true },
  },
  { path: '/class/photo/:id', name: 'classPhoto', component: notBuilt },
  { path: '/class/list/:id', name: 'classList', component: notBuilt, meta: { title: '投票列表' } },
  {
    path: '/class/voteDetail/:type/:id',
    name: 'classVoteDetail',
    component: notBuilt,
    meta: { title: '投票详情' },
  },
]
