/*
 * Builds the route records for the exam, class, questionnaire, live and practice screens under
 * /activity and /exam/practice. Screens are imported lazily, so their code is fetched when a route
 * is first visited, while addresses without a screen share the notBuilt component. Vue Router
 * ranks paths by how specific they are, so fixed segments win over parameters whatever the order
 * here. Other code navigates by route name, so names and parameter names have to stay in step with
 * it.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

export const activityRouter = (): RouteRecordRaw[] => [
  {
    path: '/activity-home',
    name: 'activity-home',
    component: () => import('./main/ActivityMainScreen.vue'),
    meta: { examCustomBack: 1, routeIndex: 2 },
  },
  {
    path: '/activity/exam/:type/:id',
    name: 'activity-exam',
    // With props set, type and id reach the screen as component props.
    component: () => import('./exam/ExamScreen.vue'),
    props: true,
    meta: { title: ' ', examCustomBack: 1, routeIndex: 3 },
  },
  {
    path: '/activity/exam-markpaper/:id',
    name: 'exam-markpaper',
    component: () => import('./exam/MarkPaperScreen.vue'),
    props: true,
  },
  {
    path: '/activity/classes/list',
    name: 'activity-classes-list',
    component: () => import('./classes/ClassListScreen.vue'),
    meta: { examCustomBack: 1, keepAlive: true },
  },
  {
    path: '/activity/exam/list',
    name: 'activity-exam-list',
    // Can't be taken for activity-exam, whose path needs two segments after exam.
    component: () => import('./exam/ExamListScreen.vue'),
    meta: { examCustomBack: 1 },
  },
  {
    path: '/activity/basic/exam/:id',
    name: 'activity-basic-exam',
    component: () => import('./exam/ExamBasicScreen.vue'),
    meta: { examCustomBack: 1, routeIndex: 3 },
  },
  {
    path: '/activity/apply/:examId/:signId',
    name: 'activity-apply-info',
    // Both parameters are required: navigating by name without one of them throws.
    component: () => import('./exam/SigninfoScreen.vue'),
    meta: { routeIndex: 3 },
  },
  {
    path: '/activity/research/list',
    name: 'activity-research-list',
    component: () => import('./research/ResearchListScreen.vue'),
  },
  {
    path: '/activity/research/:type/:id/:businessId',
    name: 'activity-research',
    // The type is a ResearchMode such as 'detail' or 'answer', and businessId is '0' for a
    // questionnaire that stands alone. useSheets replaces this route with itself, under another
    // type and id, once the answers are submitted.
    component: () => import('./research/InvestigationScreen.vue'),
    meta: { title: ' ', routeIndex: 3 },
  },
  {
    path: '/activity/research/:id/:businessId',
    name: 'activity-research-main',
    // One segment fewer tells it from activity-research: /activity/research/q/0 leads here,
    // /activity/research/detail/q/0 to the questions.
    component: () => import('./research/ResearchMainScreen.vue'),
    meta: { routeIndex: 3 },
  },
  {
    path: '/activity/gensee/list/:status',
    name: 'activity-genseeList',
    // Also fits the pattern /activity/gensee/:type/:id, but the fixed segment list ranks higher.
    component: () => import('./live-list/LiveListScreen.vue'),
    meta: { keepAlive: true, routeIndex: 3 },
  },
  {
    path: '/activity/gensee/transfer/:id',
    name: 'activity-transfer',
    component: notBuilt,
    meta: { routeIndex: 3 },
  },
  {
    path: '/activity/gensee/:id',
    name: 'activity-gensee',
    component: () => import('./gensee/GenseeScreen.vue'),
    meta: { routeIndex: 3 },
  },
  {
    path: '/activity/genseeQN/:id',
    name: 'activity-genseeQN',
    // The same screen as activity-gensee under a second path and name.
    component: () => import('./gensee/GenseeScreen.vue'),
    meta: { routeIndex: 3 },
  },
  {
    path: '/activity/gensee/:type/:id',
    name: 'activity-create-gensee',
    component: notBuilt,
    meta: { routeIndex: 3 },
  },
  {
    path: '/activity',
    name: 'activity',
    // Matches this address alone, since a path has to fit as a whole and not just at its
    // beginning.
    component: () => import('./home/ActivityHomeScreen.vue'),
    meta: { routeIndex: 2, keepAlive: true },
  },
  {
    path: '/activity/gensee-share/:id',
    name: 'activity-gensee-share',
    component: notBuilt,
    meta: { routeIndex: 3 },
  },
  {
    path: '/exam/practice/index',
    name: 'exam-practice-index',
    component: () => import('./practice/PracticeListScreen.vue'),
    meta: { routeIndex: 1, isWrite: true },
  },
  {
    path: '/exam/practice/wrong',
    name: 'exam-practice-wrong',
    component: () => import('./practice/WrongListScreen.vue'),
    meta: { routeIndex: 1, isWrite: true },
  },
  {
    path: '/exam/practice/write/:from/:id/:type',
    name: 'exam-practice-write',
    // The one route in this list that sets keepAlive to false explicitly.
    component: () => import('./practice/PracticeScreen.vue'),
    meta: { keepAlive: false, routeIndex: 1 },
  },
  {
    path: '/exam/practice/dashboard/:from/:qId/:uId',
    name: 'exam-practice-dashboard',
    component: () => import('./practice/ReportScreen.vue'),
    meta: { routeIndex: 1, isWrite: true },
  },
]
