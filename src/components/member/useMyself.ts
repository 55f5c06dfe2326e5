import { computed, ref } from 'vue'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { store } from '@/store/store'

/** The member's own record. What is there from before stays on the screen while it is read again. */
export function useMyself() {
  const myself = computed(() => store.state.profile.profileMySelfMessage)
  const isLoading = ref(false)

  async function load(): Promise<void> {
    isLoading.value = true
    // It only fails where its code got lost.
    await store.dispatch('getMySelfMessage').catch(() => {})
    isLoading.value = false
  }
  void load()

  /** Empty once the record is there. */
  const status = computed<LoadStatus | ''>(() => {
    if (myself.value.id) return ''
    return isLoading.value ? 'loadingDetail' : 'loadError'
  })
  return { myself, status, load }
}
