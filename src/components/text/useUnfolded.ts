import { type Ref, ref } from 'vue'
import { onVisit } from '../view/onReturn'

/** Whether a text shows the rest of its words. On a screen that is opened anew it is folded again. */
export function useUnfolded(): Ref<boolean> {
  const isOpen = ref(false)
  onVisit((way) => {
    if (way === 'anew') isOpen.value = false
  })
  return isOpen
}
