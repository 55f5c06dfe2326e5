import { ref } from 'vue'
import { store } from '@/store/store'
import type { Id } from '@/store/records'

/** Whether the member has rated the course, and the dialog to do so. */
export function useCourseScore(courseId: Id) {
  const hasScore = ref(false)
  const scoreVisible = ref(false)
  store
    .dispatch('getCourseScore', courseId)
    .then(({ score }) => (hasScore.value ||= Boolean(Number(score))))
    .catch(() => {})
  return { hasScore, scoreVisible, changeScore: () => void (hasScore.value = true) }
}
