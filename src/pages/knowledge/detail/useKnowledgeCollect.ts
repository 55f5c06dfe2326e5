import { useFavourite } from '@/components/study/useFavourite'
import { store } from '@/store/store'

const KNOWLEDGE = 7

/** Whether the item is a favourite of the member, which is counted. */
export function useKnowledgeCollect(id: () => string) {
  const { isKnown, isCollected } = useFavourite(id)

  async function knowledgeCollect(): Promise<void> {
    if (!isKnown()) {
      // Where nothing is known yet, this only finds out: no change to count.
      await store.dispatch('cancelCollect', id())
      if (!isKnown() || isCollected.value) return
    }
    const before = isCollected.value
    if (before) await store.dispatch('cancelCollect', id())
    else await store.dispatch('collect', { businessId: id(), businessType: KNOWLEDGE })
    const change = Number(isCollected.value) - Number(before)
    if (!change) return
    // The favourite itself stands, whether it was counted or not.
    await store.dispatch('collectKnowledge', { id: id(), collectCount: change }).catch(() => {})
  }

  return { isCollected, knowledgeCollect }
}
