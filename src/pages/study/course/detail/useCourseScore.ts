import { computed, ref } from 'vue'
import { useAside } from '@/components/status/useAside'
import { store } from '@/store/store'
import type { Id } from '@/store/records'

/** Whether the member has rated the course, and the dialog to do so. */
export function useCourseScore(courseId: Id) {
  const isScored = ref(false)
  const scoreVisible = ref(false)
  const { answer } = useAside(() => store.dispatch('getCourseScore', courseId))
  const hasScore = computed(() => isScored.value || Boolean(answer.value?.score))
  return { hasScore, scoreVisible, changeScore: () => void (isScored.value = true) }
}
