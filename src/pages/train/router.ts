/*
 * Lists the routes of the class screens for vue-router. Each component sits behind a dynamic
 * import, so its code is fetched when the route is first entered. Screens receive their subject
 * through path parameters, and other code reaches a route by its name, so names and parameters
 * have to stay in step with the callers.
 */
import type { RouteRecordRaw } from 'vue-router'

export const trainRouter = (): RouteRecordRaw[] => [
  {
    path: '/class/signup/:id',
    name: 'signup',
    component: () => import('./enrol/SignupScreen.vue'),
    meta: { title: '班级报名' },
  },
  {
    path: '/classdetails/:id',
    name: 'classDetails',
    // To vue-router meta is plain data: keepAlive has an effect through whatever code reads it,
    // not through the router.
    component: () => import('./home/ClassDetailsScreen.vue'),
    meta: { title: '班级详情', keepAlive: true },
  },
  {
    path: '/class/todo/:id',
    name: 'todo',
    component: () => import('./tasks/TodoListScreen.vue'),
    meta: { title: '任务清单', keepAlive: true },
  },
  {
    path: '/class/info/:id',
    name: 'info',
    component: () => import('./home/InfoScreen.vue'),
    meta: { title: '班级信息' },
  },
  {
    path: '/class/jobList/:id',
    name: 'joblist',
    // Paths match without regard to case by default, but names are compared exactly: 'joblist'
    // finds this route and 'jobList' doesn't.
    component: () => import('./tasks/JobListScreen.vue'),
    meta: { title: '作业列表', keepAlive: true },
  },
  {
    path: '/class/calendar/:id',
    name: 'calendar',
    component: () => import('./tasks/CalendarScreen.vue'),
    meta: { title: '课程表', keepAlive: true },
  },
  {
    path: '/class/resources/:id',
    name: 'resources',
    component: () => import('./tasks/ResourcesScreen.vue'),
    meta: { title: '在线课程', keepAlive: true },
  },
  {
    path: '/class/sign/:id',
    name: 'sign',
    component: () => import('./attendance/SignScreen.vue'),
    meta: { title: '签到', keepAlive: true },
  },
  {
    path: '/class/exam/:id',
    name: 'class-exam',
    component: () => import('./tasks/ClassExamsScreen.vue'),
    meta: { title: '考试', keepAlive: true },
  },
  {
    path: '/class/research/:id',
    name: 'class-research',
    component: () => import('./tasks/ClassResearchScreen.vue'),
    meta: { title: '调研', keepAlive: true },
  },
  {
    path: '/class/classBook/:id',
    name: 'classBook',
    component: () => import('./social/ClassBookScreen.vue'),
    meta: { title: '同学录' },
  },
  {
    path: '/class/askLeave/:start/:end',
    name: 'askLeave',
    // Both start and end are required, so navigating by name without one of them fails. The class
    // id isn't part of this path.
    component: () => import('./attendance/AskLeaveScreen.vue'),
    meta: { title: '请假条' },
  },
  {
    path: '/class/signState/:signId',
    name: 'signState',
    // There is no meta title here, so code that reads one gets undefined on this route.
    component: () => import('./attendance/SignStateScreen.vue'),
  },
  {
    path: '/class/report/:id',
    name: 'report',
    component: () => import('./nominations/NominationScreen.vue'),
    meta: { title: '提报详情' },
  },
  {
    path: '/class/reportAdd/:id',
    name: 'reportAdd',
    component: () => import('./nominations/ReportAddScreen.vue'),
    meta: { title: '添加提报人员' },
  },
  {
    path: '/class/discuss/:id',
    name: 'classDiscuss',
    component: () => import('./social/ClassDiscussScreen.vue'),
    meta: { title: '班级讨论', keepAlive: true },
  },
  {
    path: '/class/task',
    name: 'classTask',
    // The path has no parameter: what the screen is to show has to reach it some other way, such
    // as the query.
    component: () => import('./tasks/ClassTaskScreen.vue'),
    meta: { title: '作业' },
  },
  {
    path: '/class/rankinglist/:id/:rankingRule',
    name: 'rankinglist',
    // Needs the rule as well as the id; a path with the id alone doesn't match.
    component: () => import('./social/RankingScreen.vue'),
    meta: { title: '排行榜' },
  },
  {
    path: '/class/classAlbum/:id',
    name: 'classAlbum',
    component: () => import('./social/ClassAlbumScreen.vue'),
    meta: { title: '班级相册', keepAlive: true },
  },
  {
    path: '/class/photo/:id',
    name: 'classPhoto',
    component: () => import('./social/PhotosScreen.vue'),
  },
  {
    path: '/class/list/:id',
    name: 'classList',
    // Behind the general word "list" are the votes of a class.
    component: () => import('./votes/ClassVotesScreen.vue'),
    meta: { title: '投票列表', keepAlive: true },
  },
  {
    path: '/class/voteDetail/:type/:id',
    name: 'classVoteDetail',
    // useVote goes to this name with type 'result' once a vote is answered, so
    // /class/voteDetail/result/7 stands for the figures of vote 7.
    component: () => import('./votes/VoteScreen.vue'),
    meta: { title: '投票详情' },
  },
]
