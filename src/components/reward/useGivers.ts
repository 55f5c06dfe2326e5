import { computed, watch } from 'vue'
import { type Id, listOf } from '@/store/records'
import { store } from '@/store/store'
import { useAside } from '../status/useAside'

interface Rewarded {
  businessId: Id
  businessType: Id
  /** How many rewards the host knows of. */
  count: number
}

/** They are counted: a page of them would not do. */
const ALL = { page: 1, pageSize: 10_000 }

/** Who gave points for an object, and how many did: also those since the host was told. */
export function useGivers(rewarded: () => Rewarded) {
  const { answer, load } = useAside<{ headPortraitPath?: string }[]>(
    async () => {
      const { businessId, businessType } = rewarded()
      return listOf(await store.dispatch('getRewardList', { businessId, businessType, ...ALL }))
    },
    {
      of: () => {
        const { businessId, count } = rewarded()
        return businessId ? `${businessId} ${count}` : undefined
      },
    },
  )
  let knownAtFirst = 0
  watch(answer, (now, before) => before || (knownAtFirst = now?.length ?? 0), { flush: 'sync' })

  const rewardList = computed(() => answer.value ?? [])
  const rewardCountNumber = computed(() => {
    const { length } = rewardList.value
    // After a reload the host's number may be an old one.
    return Math.max(rewarded().count + Math.max(length - knownAtFirst, 0), length)
  })
  return { rewardList, loadEnd: computed(() => Boolean(answer.value)), rewardCountNumber, load }
}
