import { computed, ref, shallowRef } from 'vue'
import type { LiveRecord } from '@/store/activity/genseeTypes'
import type { Id } from '@/store/records'
import { store } from '@/store/store'

/** The recording that the viewer has chosen. */
export function usePlayback(genseeId: Id) {
  const record = shallowRef<LiveRecord>()
  const demandSelect = ref(0)

  function openDemand(chosen: LiveRecord, index: number): void {
    record.value = chosen
    demandSelect.value = index + 1
    if (!store.state.login.isLogin) return
    store.dispatch('demandCount', { genseeId, recordId: chosen.id }).catch(() => {})
  }

  return { record, demandSelect, isRecord: computed(() => Boolean(record.value)), openDemand }
}
