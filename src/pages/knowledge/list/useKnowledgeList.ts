import { computed } from 'vue'
import { toastLoadFailure } from '@/commons/screen/feedback'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { store } from '@/store/store'

/** The one list of the knowledge base, which the home tab and the screen of its own share. */
export function useKnowledgeList() {
  const items = computed(() => store.state.knowledge.knowledgeList)
  const reading = computed(() => store.state.knowledge.knowledgeReading)
  const status = computed((): LoadStatus => {
    if (reading.value.isLoading) return 'loading'
    return reading.value.hasFailed ? 'loadError' : 'notDatas'
  })

  const load = (way: 'again' | 'shown' | 'more' | 'anew') => () =>
    store.dispatch('loadKnowledge', way).catch((failure) => {
      if (items.value.length) void toastLoadFailure(failure)
    })

  return {
    items,
    reading,
    status,
    loadTop: load('again'),
    refresh: load('shown'),
    loadMore: load('more'),
    getList: load('anew'),
  }
}
