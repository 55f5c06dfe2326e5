import { allScreens } from '../commons/links/allScreens'
import { fetchActions } from '../store/lazily'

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
export async function fetchLikelyNext(isAtHome: boolean): Promise<void> {
  const { connection } = navigator as { connection?: { saveData?: boolean } }
  if (connection?.saveData) return
  for (const files of isAtHome ? LIKELY : []) await Promise.all(files.map((load) => load()))
  await Promise.all([allScreens(), import('../commons/network/crypto')])
  await fetchActions()
}
