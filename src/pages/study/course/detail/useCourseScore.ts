/*
 * Joins two sources into one answer: the score the back end gives for the course and a flag that
 * changeScore sets here.
 */
import { computed, ref } from 'vue'
import { useAside } from '@/components/status/useAside'
import { useOwnRoute } from '@/components/view/useOwnRoute'
import { store } from '@/store/store'
import type { Id } from '@/store/records'
import { courseRequest } from '@/store/study/courseRoute'

/** Whether the member has rated the course, and the dialog to do so. */
export function useCourseScore(courseId: Id) {
  const { type } = courseRequest(useOwnRoute().value.params)
  const isScored = ref(false)
  const scoreVisible = ref(false)
  const { answer } = useAside(() => store.dispatch('getCourseScore', courseId))
  const hasScore = computed(() => isScored.value || Boolean(answer.value?.score))

  function changeScore(): void {
    // Set before the store is asked, so hasScore turns true at once and stays so even if the new
    // average can't be fetched; that failure is swallowed.
    isScored.value = true
    store.dispatch('updateAvgScore', { courseId, type }).catch(() => {})
  }
  return { hasScore, scoreVisible, changeScore }
}
