import { computed, ref, shallowRef } from 'vue'
import type { GameMember } from '@/store/game/types'
import { store } from '@/store/store'
import { levelOf } from './levels'

/** The member's game card with the levels of experience. */
export function useMemberCard() {
  const memberInfo = shallowRef<GameMember>()
  const loading = ref(true)
  const isLost = ref(false)

  async function load(): Promise<void> {
    loading.value = true
    isLost.value = false
    try {
      memberInfo.value = await store.dispatch('gameMemberInfo')
    } catch {
      isLost.value = !memberInfo.value
    }
    loading.value = false
  }
  void load()

  const experience = computed(() => Number(memberInfo.value?.experience) || 0)
  return {
    memberInfo,
    loading,
    isLost,
    load,
    experience,
    standing: computed(() => levelOf(memberInfo.value?.ruleList, experience.value)),
  }
}
