/*
 * Lists the screens that are reached from the home page, each loaded on first entry. Other modules
 * go to them by name and pass params or a query, so names and params have to stay in step with
 * those callers.
 */
import type { RouteRecordRaw } from 'vue-router'

/** What opens from the home page only: it needn't travel with the start. */
export const homeScreens = (): RouteRecordRaw[] => [
  {
    path: '/home/more/:type/:id',
    name: 'home-more-type',
    // openMore supplies both params and adds dataRange as a query. Despite its path, the record is
    // no child of /home.
    component: () => import('./more/MoreListScreen.vue'),
    meta: { auth: false, keepAlive: true },
  },
  {
    path: '/fullSearch/:type',
    name: 'fullSearch',
    component: () => import('./search/FullSearchScreen.vue'),
    meta: { auth: false, keepAlive: true },
  },
  {
    path: '/feedBack',
    name: 'feedBack',
    component: () => import('./feedback/FeedBackScreen.vue'),
    meta: { title: '' },
  },
  {
    path: '/newDetails/:id',
    name: 'newDetails',
    component: () => import('./details/NewDetailsScreen.vue'),
    meta: { title: '资讯详情' },
  },
  {
    path: '/articleTemplate/:id',
    name: 'articleTemplate',
    // Banners without an address of their own lead here, with the id as a param and the title in
    // the query.
    component: () => import('./details/ArticleTemplateScreen.vue'),
    meta: { title: ' ' },
  },
  {
    path: '/newAndHotList',
    name: 'newAndHotList',
    // Takes no params: openStudies puts the title, the order and the filters into the query.
    component: () => import('./more/NewAndHotListScreen.vue'),
    meta: { title: '', keepAlive: true },
  },
  {
    path: '/partyschool',
    name: 'partyschool',
    component: () => import('../sys/PartyschoolScreen.vue'),
    meta: { title: '开通党校', auth: false },
  },
  {
    path: '/teacherList/:moduleConfigId',
    name: 'teacherList',
    component: () => import('./more/TeacherListScreen.vue'),
    meta: { title: '讲师榜', auth: false },
  },
  {
    path: '/transfer',
    name: 'transfer',
    component: () => import('./links/TransferScreen.vue'),
    meta: { title: '' },
  },
  { path: '/pclogin', name: 'pclogin', component: () => import('../sys/PcLoginScreen.vue') },
]
