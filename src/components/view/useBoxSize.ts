import { type ShallowRef, onBeforeUnmount, onMounted } from 'vue'

/** Tells when the box has a new size. A screen that was put aside has none, and nothing is drawn for it. */
export function useBoxSize(
  box: Readonly<ShallowRef<HTMLElement | null>>,
  changed: () => void,
): void {
  const observer = new ResizeObserver(() => {
    if (box.value?.clientWidth) changed()
  })
  onMounted(() => observer.observe(box.value!))
  onBeforeUnmount(() => observer.disconnect())
}
