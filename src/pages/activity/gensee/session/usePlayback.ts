import { computed, ref, shallowRef } from 'vue'
import type { LiveRecord } from '@/store/activity/genseeTypes'
import { type Id, sameId } from '@/store/records'
import { store } from '@/store/store'
import type { LiveSessionView } from './useLiveSession'

/** In ms. A recording that is broken has no better address: it isn't asked for all the time. */
const FRESH = 60_000

/** The recording that the viewer has chosen. */
export function usePlayback(genseeId: Id, session: LiveSessionView) {
  const record = shallowRef<LiveRecord>()
  const demandSelect = ref(0)
  let renewedAt = 0

  function openDemand(chosen: LiveRecord, index: number): void {
    record.value = chosen
    renewedAt = 0
    demandSelect.value = index + 1
    if (!store.state.login.isLogin) return
    store.dispatch('demandCount', { genseeId, recordId: chosen.id }).catch(() => {})
  }

  /** Its address by now. */
  async function renewed(): Promise<string | undefined> {
    const id = record.value?.id
    if (Date.now() - renewedAt > FRESH) {
      renewedAt = Date.now()
      await session.readRecords()
    }
    return session.demand.find((one) => sameId(one.id, id))?.url
  }

  return {
    record,
    demandSelect,
    isRecord: computed(() => Boolean(record.value)),
    openDemand,
    renewed,
  }
}
