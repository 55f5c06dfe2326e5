import { computed } from 'vue'
import { store } from '@/store/store'
import { useAside } from '../status/useAside'

/** The types of topics, by which topics and experts are chosen: the same on every screen of a run. */
export function useTopicTypes() {
  const types = computed(() => store.state.ask.topicSquareTypes)
  useAside(async () => {
    const wanted = { status: 1, page: 1, pageSize: 20 }
    if (!types.value.length) await store.dispatch('getTopicSquareType', wanted)
  })
  return types
}
