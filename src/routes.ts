import { createRouter, createWebHashHistory, type RouteRecordRaw } from 'vue-router'
import { activityRouter } from './pages/activity/router'
import { askRouter } from './pages/ask/router'
import { dashboardRouter } from './pages/dashboard/router'
import { galleryRouter } from './pages/gallery/router'
import { gameRouter } from './pages/game/router'
import { homeRouter } from './pages/home/router'
import { integralMallRouter } from './pages/integral-mall/router'
import { knowledgeMapRouter } from './pages/knowledge-map/router'
import { knowledgeRouter } from './pages/knowledge/router'
import { lotteryRouter } from './pages/lottery/router'
import { matchRouter } from './pages/match/router'
import { newsRouter } from './pages/news/router'
import { profileRouter } from './pages/profile/router'
import { rankRouter } from './pages/rank/router'
import { recognitionRouter } from './pages/recognition/router'
import { courseRouter } from './pages/study/router'
import { sysRouter } from './pages/sys/router'
import { trainRouter } from './pages/train/router'

declare module 'vue-router' {
  /** A route's `meta` merges in its parents' fields: read the last matched record's instead. */
  interface RouteMeta {
    /** False: opens without a signed-in member. */
    auth?: boolean
    title?: string
    keepAlive?: boolean
    routeIndex?: number
    /** Place of the route's tab among its siblings. */
    titleKey?: number
    examCustomBack?: number
    isWrite?: boolean
  }
}

export const routes: RouteRecordRaw[] = [
  { path: '/', redirect: '/home', meta: { auth: false } },
  ...homeRouter(),
  ...courseRouter(),
  ...activityRouter(),
  ...knowledgeRouter(),
  ...askRouter(),
  ...profileRouter(),
  ...trainRouter(),
  ...integralMallRouter(),
  ...newsRouter(),
  ...rankRouter(),
  ...sysRouter(),
  ...matchRouter(),
  ...gameRouter(),
  ...lotteryRouter(),
  ...recognitionRouter(),
  ...dashboardRouter(),
  ...knowledgeMapRouter(),
]

// What the gallery brings never reaches production.
if (import.meta.env.DEV || import.meta.env.MODE === 'gallery') routes.push(...galleryRouter())

export default createRouter({ history: createWebHashHistory(), routes })
