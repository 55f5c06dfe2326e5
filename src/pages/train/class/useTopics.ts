import { computed } from 'vue'
import { useAside } from '@/components/status/useAside'
import { listOf } from '@/store/records'
import { store } from '@/store/store'
import type { ClassRecord } from '@/store/train/types'

/** The topics that a class carries. Without them its page is whole all the same. */
export function useTopics(data: () => ClassRecord) {
  const ids = () => listOf(data().topics).map(({ topicId }) => topicId)
  const { answer } = useAside(() => store.dispatch('classSignupGetTopicsAction', ids()), {
    of: () => ids().join() || undefined,
  })
  return computed(() => listOf(answer.value))
}
