/*
 * Builds the records of the home page and the screens nested in its frame, plus two that stand
 * outside it. HomeView and HomeScreen are imported directly and so are there from the start, while
 * the other screens load when their route is first entered. A child path without a leading slash
 * is appended to /home, and the child is drawn inside HomeView.
 */
import type { RouteRecordRaw } from 'vue-router'
import HomeView from './HomeView.vue'
import HomeScreen from './index/HomeScreen.vue'

/**
 * Going to the name home redirects to home-index, whose empty path resolves to the same /home. The
 * router merges the meta of parent and child, so keepAlive from this record shows in route.meta of
 * the children as well, unless they set their own.
 */
export const homeRouter = (): RouteRecordRaw[] => [
  {
    path: '/home',
    name: 'home',
    redirect: { name: 'home-index' },
    component: HomeView,
    meta: { keepAlive: true },
    children: [
      {
        path: '',
        name: 'home-index',
        component: HomeScreen,
        meta: { title: '首页', routeIndex: 1 },
      },
      {
        path: '/business-home',
        name: 'business-home',
        // The leading slash makes the path absolute: the address is /business-home, yet the screen
        // still sits inside HomeView as a child.
        component: () => import('./business/BusinessScreen.vue'),
        meta: { title: '业务首页' },
      },
      {
        path: 'profile',
        name: 'profile',
        component: () => import('../profile/main/ProfileScreen.vue'),
        meta: { title: '个人中心' },
      },
      {
        path: 'course',
        name: 'home-course',
        component: () => import('../study/course/list/CourseListScreen.vue'),
        meta: { title: '课程' },
      },
      {
        path: 'subject',
        name: 'home-subject',
        component: () => import('../study/subject/list/SubjectListScreen.vue'),
        meta: { title: '专题' },
      },
      {
        path: 'gensee/:status',
        name: 'home-gensee',
        // The status is a required part of the address, so /home/gensee alone doesn't match this
        // record.
        component: () => import('../activity/live-list/LiveListScreen.vue'),
        meta: { title: '直播' },
      },
      {
        path: 'knowledge',
        name: 'home-knowledge',
        component: () => import('../knowledge/list/KnowledgeListScreen.vue'),
        meta: { title: '知识' },
      },
      {
        path: 'exam',
        name: 'home-exam',
        component: () => import('../activity/exam/ExamListScreen.vue'),
        meta: { title: '考试' },
      },
      {
        path: 'ask',
        name: 'home-ask',
        component: () => import('../ask/home/AskHomeScreen.vue'),
        meta: { title: 'Orlune', keepAlive: true },
      },
      {
        path: 'new/:id',
        name: 'home-new',
        component: () => import('../news/NewsScreen.vue'),
        meta: { title: '新闻' },
      },
      {
        path: 'research',
        name: 'home-research',
        component: () => import('../activity/research/ResearchListScreen.vue'),
        meta: { title: '调研' },
      },
      {
        path: 'classList',
        name: 'home-class',
        component: () => import('../activity/classes/ClassListScreen.vue'),
        meta: { title: '班级' },
      },
      {
        path: 'jumpOut/:address',
        name: 'home-jump-out',
        // The same screen is registered again below as jumpOut-address; this one keeps the frame
        // of the home page around it.
        component: () => import('./links/JumpOutScreen.vue'),
        meta: { title: '' },
      },
      {
        path: 'discovery',
        name: 'discovery',
        component: () => import('./links/DiscoveryScreen.vue'),
        meta: { title: '' },
      },
      {
        path: 'integralMall',
        name: 'home-integralMall',
        component: () => import('../integral-mall/MallHomeScreen.vue'),
        meta: { title: '' },
      },
      {
        path: 'match/index',
        name: 'home-match-index',
        component: () => import('../match/MatchHomeScreen.vue'),
        meta: { title: '' },
      },
      {
        path: 'game',
        name: 'home-game',
        component: () => import('../game/GameHomeScreen.vue'),
        meta: { title: '' },
      },
    ],
  },
  {
    path: '/jumpOut/:address',
    name: 'jumpOut-address',
    // Stands beside the home record, so the screen opens without HomeView. The name has to differ
    // from home-jump-out, as a router holds one record per name.
    component: () => import('./links/JumpOutScreen.vue'),
    meta: { title: ' ' },
  },
  {
    path: '/qrScan',
    name: 'qrScan',
    // The one record of this list that sets auth to false; the others leave it unset.
    component: () => import('./links/QrScanScreen.vue'),
    meta: { title: '', auth: false },
  },
]
