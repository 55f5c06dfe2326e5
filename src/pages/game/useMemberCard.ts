/*
 * Loads the member's game card and derives experience and level from it. Both are computed, so a
 * later `load` renews them; until a card is there, experience counts as 0.
 */
import { computed } from 'vue'
import { useRecord } from '@/components/status/useRecord'
import { store } from '@/store/store'
import { levelOf } from './levels'

/** The member's game card with the levels of experience. */
export function useMemberCard() {
  const {
    record: memberInfo,
    status,
    load,
  } = useRecord(async () => (await store.dispatch('gameMemberInfo')) ?? {})
  const experience = computed(() => memberInfo.value?.experience || 0)
  return {
    memberInfo,
    status,
    load,
    experience,
    standing: computed(() => levelOf(memberInfo.value?.ruleList, experience.value)),
  }
}
