import { type Ref, onBeforeUnmount, onMounted, ref } from 'vue'

/** Whether a box that is cut at some height hides any of its content. Watch it only while it is cut. */
export function useOverflow(box: Readonly<Ref<HTMLElement | null>>, isCut: () => boolean) {
  const overflows = ref(false)
  const observer = new ResizeObserver(() => {
    const element = box.value
    if (element && isCut()) overflows.value = element.scrollHeight > element.clientHeight + 1
  })
  onMounted(() => {
    if (!box.value) return
    observer.observe(box.value)
    // Pictures and late texts change the content alone.
    for (const child of box.value.children) observer.observe(child)
  })
  onBeforeUnmount(() => observer.disconnect())
  return overflows
}
