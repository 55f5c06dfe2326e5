/*
 * Gathers the routes that a start leaves out into one array, and sets up what follows the member
 * from screen to screen. The start imports it lazily, adds the routes whose names the router
 * lacks, and then hands that same router to the function below. The bare import stands first for
 * what its module does as it loads, ahead of the page routers. The gallery is pushed while the
 * module loads, so it is in the array before an importer can loop over it.
 */
import '../store/screenModules'
import type { RouteRecordRaw, Router } from 'vue-router'
import { activityRouter } from '../pages/activity/router'
import { askRouter } from '../pages/ask/router'
import { dashboardRouter } from '../pages/dashboard/router'
import { gameRouter } from '../pages/game/router'
import { homeScreens } from '../pages/home/screens'
import { homeworkRouter } from '../pages/homework/router'
import { integralMallRouter } from '../pages/integral-mall/router'
import { knowledgeMapRouter } from '../pages/knowledge-map/router'
import { knowledgeRouter } from '../pages/knowledge/router'
import { lotteryRouter } from '../pages/lottery/router'
import { matchRouter } from '../pages/match/router'
import { messageRouter } from '../pages/message/router'
import { newsRouter } from '../pages/news/router'
import { profileRouter } from '../pages/profile/router'
import { rankRouter } from '../pages/rank/router'
import { recognitionRouter } from '../pages/recognition/router'
import { courseRouter } from '../pages/study/router'
import { followLateScreens } from './lateScreen'
import { followFocus } from './screenFocus'
import { trainRouter } from '../pages/train/router'
import { galleryRouter } from '../pages/gallery/router'

/** On the first screen nothing has had the focus yet, and nobody has tapped for the next one. */
export function followScreens(router: Router): void {
  // Call this once for a router: a second call would add the hook and the pointerdown listener
  // again, and nothing here takes them off.
  followFocus(router)
  followLateScreens(router)
}

/** Every screen but those that a start may show. */
export const screens: RouteRecordRaw[] = [
  ...homeScreens(),
  ...messageRouter(),
  ...homeworkRouter(),
  ...courseRouter(),
  ...activityRouter(),
  ...knowledgeRouter(),
  ...askRouter(),
  ...profileRouter(),
  ...trainRouter(),
  ...integralMallRouter(),
  ...newsRouter(),
  ...rankRouter(),
  ...matchRouter(),
  ...gameRouter(),
  ...lotteryRouter(),
  ...recognitionRouter(),
  ...dashboardRouter(),
  ...knowledgeMapRouter(),
]

// What the gallery brings never reaches production.
if (import.meta.env.DEV || import.meta.env.MODE === 'gallery') screens.push(...galleryRouter())
