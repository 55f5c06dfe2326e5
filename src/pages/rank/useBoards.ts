import { computed, reactive, ref, watch } from 'vue'
import { toastFailure } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import type { LoadStatus } from '@/commons/screen/loadStatus'
import type { Id } from '@/store/records'
import type { RankModule } from '@/store/rank/actions'
import type { RankType } from '@/store/rank/store'
import { store } from '@/store/store'

/** Rankings of documents and posts are modules of the same kind; only those of members have a range. */
const isBoard = ({ moduleCode, dataRange }: RankModule) =>
  moduleCode === 'rank' && (dataRange ?? '') !== ''

/** The boards of the member's organisation, in the range that a home page's ranking is set to. */
export function useBoards(homeConfigId: () => string) {
  const currentType = ref<RankType>('course')
  const scope = reactive({ organizationId: '' as Id, dataRange: 0 as Id })
  const statusLoad = ref<LoadStatus>('loading')
  const loading = ref(false)

  async function learnScope(): Promise<void> {
    const organization = rootVm.global.currentUser?.rootOrganization as { id?: Id } | undefined
    const modules = homeConfigId()
      ? await store.dispatch('getHomeModule', homeConfigId()).catch(() => [])
      : []
    const range = modules.find(isBoard)?.dataRange ?? 0
    Object.assign(scope, { organizationId: organization?.id ?? '', dataRange: range })
    await store.dispatch('clearList')
  }

  async function load(refresh = false): Promise<void> {
    const type = currentType.value
    const board = { type, ...scope }
    if (!store.state.rank.rankList[type]?.length) statusLoad.value = 'loading'
    loading.value = true
    // Without it only the member's own row is missing.
    void store.dispatch('getCurrentRank', board).catch(() => {})
    try {
      await store.dispatch('getRankList', { ...board, refresh })
      if (type === currentType.value) statusLoad.value = 'notDatas'
    } catch (failure) {
      if (type !== currentType.value) return
      statusLoad.value = 'loadError'
      if (store.state.rank.rankList[type]?.length) void toastFailure(failure)
    } finally {
      if (type === currentType.value) loading.value = false
    }
  }

  let learning = Promise.resolve()
  const begin = () => {
    learning = learnScope()
    return learning.then(() => load())
  }
  watch(homeConfigId, begin, { immediate: true })

  return {
    currentType,
    statusLoad,
    loading,
    rows: computed(() => store.state.rank.rankList[currentType.value] ?? []),
    own: computed(() => store.state.rank.currentRank[currentType.value]),
    loadTop: () => load(true),
    tabHandle(type: RankType): void {
      currentType.value = type
      void learning.then(() => load())
    },
  }
}
