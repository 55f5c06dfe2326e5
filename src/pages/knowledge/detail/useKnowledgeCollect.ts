import { computed } from 'vue'
import { sameId } from '@/store/records'
import { store } from '@/store/store'

const KNOWLEDGE = 7

/** Whether the item is a favourite of the member. The store keeps that of one object at a time. */
export function useKnowledgeCollect(id: () => string) {
  const isKnown = () => sameId(store.state.study.collectBusinessId, id())
  const knowledgeCollectId = computed(() => (isKnown() ? store.state.study.collectId : ''))
  void store.dispatch('getCollect', id())

  async function knowledgeCollect(): Promise<void> {
    if (!isKnown()) {
      // What this finds out is no change to count.
      await store.dispatch('getCollect', id())
      if (!isKnown() || knowledgeCollectId.value) return
    }
    const before = knowledgeCollectId.value
    if (before) await store.dispatch('cancelCollect', id())
    else await store.dispatch('collect', { businessId: id(), businessType: KNOWLEDGE })
    const change = Number(Boolean(knowledgeCollectId.value)) - Number(Boolean(before))
    if (!change) return
    // The favourite itself stands, whether it was counted or not.
    await store.dispatch('collectKnowledge', { id: id(), collectCount: change }).catch(() => {})
  }

  return { isCollected: computed(() => Boolean(knowledgeCollectId.value)), knowledgeCollect }
}
