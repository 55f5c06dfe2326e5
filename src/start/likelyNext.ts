import { allScreens } from '../commons/links/allScreens'
import { loadTexts } from '../i18n'
import { isWechat } from '../platform/env'
import { fetchActions } from '../store/lazily'
import { store } from '../store/store'
import { whenIdle } from './whenIdle'

/**
 * What members open most from home, in the order in which they need it. Keep it short: each start fetches
 * it that has no cached copy, on the member's own data.
 */
const LIKELY = [
  [
    () => import('../pages/study/course/detail/CourseDetailScreen.vue'),
    () => import('../store/study/openActions'),
    () => import('../store/study/courseActions'),
    () => import('../store/study/objectActions'),
    () => import('../store/study/progressActions'),
    () => import('../store/study/progressPosts'),
    () => import('../store/activity/genseeActions'),
  ],
  [
    () => import('../components/study/StudiedSection.vue'),
    () => import('../pages/study/course/list/CourseListScreen.vue'),
    () => import('../pages/home/frame/OwnerList.vue'),
  ],
]

/** In steps, so that whatever the member taps meanwhile finds room on the network. */
async function fetchLikelyNext(isAtHome: boolean): Promise<void> {
  const { connection } = navigator as { connection?: { saveData?: boolean } }
  if (connection?.saveData) return
  for (const files of isAtHome ? LIKELY : []) await Promise.all(files.map((load) => load()))
  await Promise.all([allScreens(), import('../commons/network/crypto')])
  await fetchActions()
}

/** Once the first screen stands: what the next taps need, and what must be there when the network isn't. */
export async function fetchRest(isAtHome: boolean): Promise<void> {
  await new Promise<void>((isIdle) => whenIdle(isIdle))
  // Who stays signed in for months sees a new picture, too.
  if (store.state.login.isLogin) store.dispatch('sysSaveStartImg').catch(() => {})
  if (isWechat)
    import('../commons/links/jweixinConfig').then((m) => m.followScreens()).catch(() => {})
  await Promise.allSettled([
    import('../pages/home/modules/later'),
    loadTexts(),
    import('vant/es/toast'),
    import('vant/es/dialog'),
  ])
  import('./offlineStudy').then((m) => m.followDownloads()).catch(() => {})
  await fetchLikelyNext(isAtHome)
}
