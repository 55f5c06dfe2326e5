import { computed, ref, shallowRef } from 'vue'
import { useRouter } from 'vue-router'
import { signedInMember } from '@/commons/session/signedInMember'
import { useFilePlace } from '@/components/documents/useFilePlace'
import type { LiveRecord } from '@/store/activity/genseeTypes'
import { type Id, sameId } from '@/store/records'
import { store } from '@/store/store'
import type { LiveSessionView } from './useLiveSession'

/** The number of the recording that each viewer has chosen last in a session. */
const selected = new Map<string, number>()

/** The recording that the viewer has chosen. */
export function usePlayback(genseeId: Id, session: LiveSessionView) {
  const record = shallowRef<LiveRecord>()
  const viewing = () => `${signedInMember()?.id} ${genseeId}`
  const isByStepBack = Boolean(useRouter().options.history.state.forward)
  /** After a step aside it tells which one was on; a tap goes on with it. */
  const demandSelect = ref((isByStepBack && selected.get(viewing())) || 0)

  function openDemand(chosen: LiveRecord, index: number): void {
    record.value = chosen
    demandSelect.value = index + 1
    selected.set(viewing(), demandSelect.value)
    if (!store.state.login.isLogin) return
    store.dispatch('demandCount', { genseeId, recordId: chosen.id }).catch(() => {})
  }

  /** Where the viewer left it. Its address changes. */
  const place = computed(() => record.value && useFilePlace(`${genseeId} ${record.value.id}`))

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
    location: () => place.value?.location,
    reached: (seconds: number) => place.value?.leaveAt(seconds),
  }
}
