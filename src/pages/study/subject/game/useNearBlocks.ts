import { type Ref, nextTick, onBeforeUnmount } from 'vue'

type Told = (isNear: boolean) => void
/** Tells whether a block is close to the screen, until the answer is called. */
export type WatchBlock = (block: Element, told: Told) => () => void

export function useNearBlocks(area: Readonly<Ref<HTMLElement | null>>): WatchBlock {
  const watched = new Map<Element, Told>()
  let observer: IntersectionObserver | undefined
  onBeforeUnmount(() => observer?.disconnect())

  function start(): IntersectionObserver {
    // The margin counts for the element that scrolls alone.
    const root = area.value!.querySelector('.list-scroll__area')
    const changed = (entries: IntersectionObserverEntry[]) => {
      for (const { target, isIntersecting } of entries) watched.get(target)?.(isIntersecting)
    }
    return new IntersectionObserver(changed, { root, rootMargin: '100% 0px' })
  }

  return (block, told) => {
    watched.set(block, told)
    // Blocks are there before the map around them is.
    void nextTick(() => {
      observer ??= start()
      if (watched.has(block)) observer.observe(block)
    })
    return () => {
      watched.delete(block)
      observer?.unobserve(block)
    }
  }
}
