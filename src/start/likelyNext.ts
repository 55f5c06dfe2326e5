/**
 * What members open most from home. Keep it short: each start fetches it that has no cached copy, on the
 * member's own data.
 */
const LIKELY = [
  () => import('../pages/home/frame/OwnerList.vue'),
  () => import('../pages/study/course/detail/CourseDetailScreen.vue'),
  () => import('../store/study/openActions'),
  () => import('../store/study/courseActions'),
  () => import('../store/study/objectActions'),
  () => import('../store/study/progressActions'),
  () => import('../store/study/progressPosts'),
  () => import('../store/activity/genseeActions'),
  () => import('../components/study/StudiedSection.vue'),
  () => import('../pages/study/course/list/CourseListScreen.vue'),
]

/** One after the other, so that whatever the member taps meanwhile finds room on the network. */
export async function fetchLikelyNext(): Promise<void> {
  const { connection } = navigator as { connection?: { saveData?: boolean } }
  if (connection?.saveData) return
  for (const load of LIKELY) await load()
}
