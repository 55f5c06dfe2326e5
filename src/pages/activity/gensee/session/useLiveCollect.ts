import { computed } from 'vue'
import { HttpFailure } from '@/commons/network/http'
import { toast, toastFailure } from '@/commons/screen/feedback'
import { oneAtATime } from '@/components/form/overtaking'
import { useAside } from '@/components/status/useAside'
import { texts } from '@/i18n'
import { caughtUp } from '@/store/caughtUp'
import { latest } from '@/store/latest'
import { favourites } from '@/store/ownChange'
import type { Id } from '@/store/records'
import { settled } from '@/store/settled'
import { store } from '@/store/store'

const LIVE_SESSION = 5

/** The member's favourite of a live session. */
export function useLiveCollect(businessId: Id) {
  async function read(): Promise<Id> {
    // Courses have an action of the same name, which runs first and answers nothing.
    const answers: unknown = await store.dispatch('getCollect', businessId)
    const found = [answers].flat().at(-1) as { id?: Id } | undefined
    if (!found) throw new HttpFailure(0)
    return found.id ?? ''
  }
  /** Empty without a favourite. */
  const { answer: collectId, load } = useAside(async () => {
    const found = await read()
    return favourites.of(businessId)?.id ?? found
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
    know(id || (await caughtUp(Date.now(), read, Boolean)))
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
      // An answer that got lost may hide a change, and another device may have made it.
      await settled(change, async () => {
        know(await read())
        return Boolean(collectId.value) !== wasCollected
      })
      favourites.note(businessId, { id: collectId.value!, businessType: LIVE_SESSION })
      void toast(done)
    } catch (failure) {
      void toastFailure(failure, failed)
    }
  }

  const collect = () => oneAtATime(`favourite ${businessId}`, turn)

  return { hasCollect: computed(() => Boolean(collectId.value)), collect }
}
