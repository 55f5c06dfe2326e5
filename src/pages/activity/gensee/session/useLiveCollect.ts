import { computed, ref } from 'vue'
import { toast, toastFailure } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import { latest } from '@/store/latest'
import type { Id } from '@/store/records'
import { store } from '@/store/store'

const LIVE_SESSION = 5

/** The member's favourite of a live session. */
export function useLiveCollect(businessId: Id) {
  /** Empty without a favourite, and nothing as long as that isn't known. */
  const collectId = ref<Id>()
  let isChanging = false

  async function ask(): Promise<void> {
    const isWanted = latest(collectId)
    // Courses have an action of the same name, which runs first and answers nothing.
    const answers: unknown = await store.dispatch('getCollect', businessId)
    const found = [answers].flat().at(-1) as { id?: Id } | undefined
    if (isWanted()) collectId.value = found && (found.id ?? '')
  }

  async function change(): Promise<void> {
    const { gensee } = texts.activityStrings
    if (collectId.value === undefined) {
      // The heart shows the truth now, which may be what the member wanted.
      await ask()
      if (collectId.value === undefined) void toast(gensee.collectionError)
    } else if (collectId.value) {
      await store.dispatch('delCollect', collectId.value)
      collectId.value = ''
      void toast(gensee.deleteCollectionSuccess)
    } else {
      const form = { businessId, businessType: LIVE_SESSION }
      const { id } = await store.dispatch('saveCollect', form)
      collectId.value = id
      void toast(gensee.collectionSuccess)
    }
  }

  async function collect(): Promise<void> {
    if (isChanging) return
    isChanging = true
    const { deleteCollectionError, collectionError } = texts.activityStrings.gensee
    try {
      await change()
    } catch (failure) {
      await toastFailure(failure, collectId.value ? deleteCollectionError : collectionError)
      // An answer that got lost may hide a change.
      collectId.value = undefined
      void ask()
    } finally {
      isChanging = false
    }
  }

  void ask()
  return { hasCollect: computed(() => Boolean(collectId.value)), collect }
}
