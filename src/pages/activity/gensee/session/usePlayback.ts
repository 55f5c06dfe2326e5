import { computed, ref, shallowRef } from 'vue'
import type { LiveRecord } from '@/store/activity/genseeTypes'
import { type Id, sameId } from '@/store/records'
import { store } from '@/store/store'
import type { LiveSessionView } from './useLiveSession'

/** The recording that the viewer has chosen. */
export function usePlayback(genseeId: Id, session: LiveSessionView) {
  const record = shallowRef<LiveRecord>()
  const demandSelect = ref(0)

  function openDemand(chosen: LiveRecord, index: number): void {
    record.value = chosen
    demandSelect.value = index + 1
    if (!store.state.login.isLogin) return
    store.dispatch('demandCount', { genseeId, recordId: chosen.id }).catch(() => {})
  }

  /** Its address by now. */
  async function renewed(): Promise<string | undefined> {
    await session.readRecords()
    return session.demand.find(({ id }) => sameId(id, record.value?.id))?.url
  }

  return {
    record,
    demandSelect,
    isRecord: computed(() => Boolean(record.value)),
    openDemand,
    renewed,
  }
}
