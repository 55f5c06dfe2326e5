import { type Ref, onBeforeUnmount, onMounted, reactive } from 'vue'

/** Which blocks of a long map are close enough to be drawn. Each names itself by `data-block`. */
export function useNearBlocks(area: Readonly<Ref<HTMLElement | null>>) {
  const near = reactive(new Set<string>())
  let observer: IntersectionObserver | undefined
  const waiting = new Set<Element>()

  onMounted(() => {
    const changed = (entries: IntersectionObserverEntry[]) => {
      for (const { target, isIntersecting } of entries) {
        near[isIntersecting ? 'add' : 'delete']((target as HTMLElement).dataset.block!)
      }
    }
    observer = new IntersectionObserver(changed, { root: area.value, rootMargin: '100% 0px' })
    for (const block of waiting) observer.observe(block)
  })
  onBeforeUnmount(() => observer?.disconnect())

  return {
    near,
    vBlock: {
      mounted(block: Element) {
        waiting.add(block)
        observer?.observe(block)
      },
      unmounted(block: Element) {
        waiting.delete(block)
        observer?.unobserve(block)
      },
    },
  }
}
