import { computed, ref, watch } from 'vue'
import { type Id, listOf } from '@/store/records'
import { store } from '@/store/store'

interface Rewarded {
  businessId: Id
  businessType: Id
  /** How many rewards the host knows of. */
  count: number
}

/** Who gave points for an object, and how many did: also those since the host was told. */
export function useGivers(rewarded: () => Rewarded) {
  const rewardList = ref<{ headPortraitPath?: string }[]>([])
  const loadEnd = ref(false)
  let knownAtFirst = 0

  async function load(): Promise<void> {
    const { businessId, businessType } = rewarded()
    if (!businessId) return
    try {
      rewardList.value = listOf(await store.dispatch('getRewardList', { businessId, businessType }))
      if (!loadEnd.value) knownAtFirst = rewardList.value.length
      loadEnd.value = true
    } catch {
      // Without the portraits the block still serves.
    }
  }

  function restart(): void {
    loadEnd.value = false
    rewardList.value = []
    void load()
  }
  watch(() => [rewarded().businessId, rewarded().count], restart)
  restart()

  const rewardCountNumber = computed(() => {
    const since = loadEnd.value ? rewardList.value.length - knownAtFirst : 0
    return rewarded().count + Math.max(since, 0)
  })
  return { rewardList, loadEnd, rewardCountNumber, load }
}
