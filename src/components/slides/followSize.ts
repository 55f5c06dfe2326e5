import type { SwipeInstance } from 'vant/es/swipe'
import { type ShallowRef, onBeforeUnmount, watch } from 'vue'

/** Keeps the carousel straight: the kit measures before the lengths have followed the window. */
export function followSize(swipe: Readonly<ShallowRef<SwipeInstance | null>>): void {
  const growth = new ResizeObserver(() => swipe.value?.resize())
  watch(
    () => swipe.value?.$el as Element | undefined,
    (element, before) => {
      if (before) growth.unobserve(before)
      if (element) growth.observe(element)
    },
    { flush: 'post' },
  )
  onBeforeUnmount(() => growth.disconnect())
}
