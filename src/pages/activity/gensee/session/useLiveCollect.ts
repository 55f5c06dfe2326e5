import { computed } from 'vue'
import { HttpFailure } from '@/commons/network/http'
import { toast, toastFailure } from '@/commons/screen/feedback'
import { oneAtATime } from '@/components/form/overtaking'
import { useAside } from '@/components/status/useAside'
import { texts } from '@/i18n'
import { latest } from '@/store/latest'
import type { Id } from '@/store/records'
import { store } from '@/store/store'

const LIVE_SESSION = 5

/** The member's favourite of a live session. */
export function useLiveCollect(businessId: Id) {
  /** Empty without a favourite. */
  const { answer: collectId, load } = useAside(async (): Promise<Id> => {
    // Courses have an action of the same name, which runs first and answers nothing.
    const answers: unknown = await store.dispatch('getCollect', businessId)
    const found = [answers].flat().at(-1) as { id?: Id } | undefined
    if (!found) throw new HttpFailure(0)
    return found.id ?? ''
  })

  function know(id: Id): void {
    latest(collectId)
    collectId.value = id
  }

  async function change(): Promise<void> {
    if (collectId.value) {
      await store.dispatch('delCollect', collectId.value)
      return know('')
    }
    const form = { businessId, businessType: LIVE_SESSION }
    const { id } = await store.dispatch('saveCollect', form)
    if (id) know(id)
    else await load()
  }

  async function turn(): Promise<void> {
    const { gensee } = texts.activityStrings
    if (collectId.value === undefined) {
      // An unknown heart shows as empty: the tap means "add".
      await load()
      if (collectId.value === undefined) return toast(gensee.collectionError)
      if (collectId.value) return
    }
    const wasCollected = Boolean(collectId.value)
    const [done, failed] = wasCollected
      ? [gensee.deleteCollectionSuccess, gensee.deleteCollectionError]
      : [gensee.collectionSuccess, gensee.collectionError]
    try {
      await change()
      void toast(done)
    } catch (failure) {
      // An answer that got lost may hide a change, and another device may have made it.
      await load()
      const isDone = Boolean(collectId.value) !== wasCollected
      void (isDone ? toast(done) : toastFailure(failure, failed))
    }
  }

  const collect = () => oneAtATime(`favourite ${businessId}`, turn)

  return { hasCollect: computed(() => Boolean(collectId.value)), collect }
}
