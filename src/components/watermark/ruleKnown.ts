import { ref } from 'vue'
import { memberKnown } from '@/commons/session/memberKnown'
import { rootVm } from '@/commons/session/setVm'
import { store } from '@/store/store'

async function ask(): Promise<void> {
  await memberKnown()
  const id = rootVm.global.currentUser?.rootOrganization?.id
  // Without an answer nobody is kept from learning.
  if (id) await store.dispatch('getScreenRule', { id }).catch(() => {})
}

/**
 * What is to bear the organisation's mark shows only when the rule is known. The home page reads it, but a link
 * may have opened this screen first.
 */
export function ruleKnown(): Promise<void> | undefined {
  if (localStorage.getItem('COURSE_WATERMAKING') !== null) return undefined
  return ask()
}

export function useRuleKnown(isMarked: boolean) {
  const coming = isMarked ? ruleKnown() : undefined
  const isKnown = ref(!coming)
  void coming?.then(() => (isKnown.value = true))
  return isKnown
}
