import { ref } from 'vue'
import { memberKnown } from '@/commons/session/memberKnown'
import { rootVm } from '@/commons/session/setVm'
import { store } from '@/store/store'

/** In ms. An answer that gets lost sooner is asked for once more. */
const SOON = 5000

async function ask(): Promise<void> {
  await memberKnown()
  const id = rootVm.global.currentUser?.rootOrganization?.id
  if (!id) return
  const began = performance.now()
  const read = () => store.dispatch('getScreenRule', { id })
  const again = () => (performance.now() - began < SOON ? read() : undefined)
  // Without an answer nobody is kept from learning.
  await read()
    .catch(again)
    .catch(() => {})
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
