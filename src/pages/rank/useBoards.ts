/*
 * Loads the ranking for the chosen tab and, beside it, the member's own row. Rows live in the
 * store by type, so a tab seen before can show its rows at once while `load` asks again. Each load
 * first makes sure of the member's organisation, then sets `board`, which the lookup of the own
 * row hangs on, and only then asks for the list.
 */
import { computed, ref, shallowRef } from 'vue'
import { type HttpFailure, isMute } from '@/commons/network/http'
import { toastFailure } from '@/commons/screen/feedback'
import { memberKnown } from '@/commons/session/memberKnown'
import { rootVm } from '@/commons/session/setVm'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import { useAside } from '@/components/status/useAside'
import type { Id } from '@/store/records'
import type { RankType } from '@/store/rank/store'
import { store } from '@/store/store'

/** Members of the whole organisation. */
const RANGE = 0

/** The boards of the member's organisation. */
export function useBoards() {
  const currentType = ref<RankType>('course')
  let organizationId: Id = ''
  const statusLoad = ref<LoadStatus>('loading')
  const loading = ref(false)

  /** The board that is shown, for the member's own row. */
  const board = shallowRef<{ type: RankType; organizationId: Id; dataRange: number }>()
  useAside(() => store.dispatch('getCurrentRank', board.value!), { of: () => board.value })

  async function learnScope(): Promise<void> {
    await memberKnown()
    const organization = rootVm.global.currentUser?.rootOrganization as { id?: Id } | undefined
    const found = organization?.id ?? ''
    // Lists of another organisation must go before the new id is used. The id starts out empty, so
    // the first load that finds one clears them as well.
    if (found !== organizationId) await store.dispatch('clearList')
    organizationId = found
  }

  async function load(refresh = false): Promise<void> {
    // The tab may change during the waits below. Comparing with this value keeps a late answer
    // from setting the status of another board.
    const type = currentType.value
    // Rows that are already there stay in view; the loading state is only for an empty board.
    if (!store.state.rank.rankList[type]?.length) statusLoad.value = 'loading'
    loading.value = true
    await learnScope()
    const asked = { type, organizationId, dataRange: RANGE }
    board.value = asked
    try {
      await store.dispatch('getRankList', { ...asked, refresh })
      if (type === currentType.value) statusLoad.value = 'notDatas'
    } catch (failure) {
      if (type !== currentType.value) return
      statusLoad.value = 'loadError'
      // What stands in place of the rows says that it failed; a refusal also says why.
      const hasRows = store.state.rank.rankList[type]?.length
      if (hasRows || !isMute(failure as HttpFailure)) void toastFailure(failure)
    } finally {
      // After a change of tab the newer load owns this flag, so the older one must leave it on.
      if (type === currentType.value) loading.value = false
    }
  }

  void load()

  return {
    currentType,
    statusLoad,
    loading,
    rows: computed(() => store.state.rank.rankList[currentType.value] ?? []),
    own: computed(() => store.state.rank.currentRank[currentType.value]),
    // The only way to ask with `refresh` set; the first load and a change of tab go without it.
    loadTop: () => load(true),
    tabHandle(type: RankType): void {
      currentType.value = type
      void load()
    },
  }
}
