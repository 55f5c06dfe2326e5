import { computed } from 'vue'
import { HttpFailure } from '@/commons/network/http'
import { type Id, sameId } from '@/store/records'
import { store } from '@/store/store'
import { useAside } from '../status/useAside'

/** Whether the member has made an object a favourite. The store keeps that of one object at a time. */
export function useFavourite(id: () => Id) {
  const isKnown = () => sameId(store.state.study.collectBusinessId, id())
  useAside(
    async () => {
      await store.dispatch('getCollect', id())
      if (!isKnown()) throw new HttpFailure(0)
    },
    { of: id, afterBack: true },
  )
  const isCollected = computed(() => isKnown() && Boolean(store.state.study.collectId))
  return { isKnown, isCollected }
}
