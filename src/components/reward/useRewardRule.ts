import { type ComputedRef, computed, watch } from 'vue'
import { rootVm } from '@/commons/session/setVm'
import { store } from '@/store/store'
import type { RewardRule } from '@/store/sys/store'

/** How points may be given. The home page reads it, but a link may have opened this screen first. */
export function useRewardRule(): ComputedRef<RewardRule> {
  const rule = computed(() => store.state.sys.reward)
  watch(
    () => rootVm.global.currentUser?.rootOrganization?.id,
    (id) => {
      if (id && !Object.keys(rule.value).length) void store.dispatch('getSettingConfig', { id })
    },
    { immediate: true },
  )
  return rule
}
