import { type Ref, nextTick, watch } from 'vue'
import { bringToMiddle } from './inMiddle'

/** A sheet of many numbers opens at the question that is shown: the one with `aria-current`. */
export function useShownNumber(isOpen: () => boolean, numbers: Ref<HTMLElement | null>): void {
  watch(
    isOpen,
    async () => {
      // Until then the sheet has no height.
      await nextTick()
      const shown = isOpen() && numbers.value?.querySelector('[aria-current=true]')
      if (shown) bringToMiddle(numbers.value!, shown)
    },
    { immediate: true },
  )
}
