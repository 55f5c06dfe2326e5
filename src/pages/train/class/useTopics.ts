import { shallowRef } from 'vue'
import { type Id, listOf } from '@/store/records'
import { store } from '@/store/store'
import type { ClassRecord } from '@/store/train/types'

/** The topics that a class carries. Without them its page is whole all the same. */
export function useTopics() {
  const classTopics = shallowRef<{ id: Id; name: string; group?: number }[]>([])
  async function loadTopics({ topics }: ClassRecord): Promise<void> {
    const ids = (topics ?? []).map(({ topicId }) => topicId)
    const found = ids.length ? await store.dispatch('classSignupGetTopicsAction', ids) : []
    classTopics.value = listOf(found)
  }
  return {
    classTopics,
    loadTopics: (data: ClassRecord) => loadTopics(data).catch(() => {}),
  }
}
