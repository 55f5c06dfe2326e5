import type { SwipeInstance } from 'vant/es/swipe'

/**
 * A screen reader scrolls to what it reads. The carousel has to turn there instead, or it stands askew for ever.
 * For its event `scroll`.
 */
export function turnToRead({ currentTarget }: Event, swipe: SwipeInstance | null): void {
  const box = currentTarget as HTMLElement
  if (!box.scrollLeft && !box.scrollTop) return
  const { left, top, width, height } = box.getBoundingClientRect()
  const isInSight = (slide: Element) => {
    const at = slide.getBoundingClientRect()
    return Math.abs(at.left - left) < width / 2 && Math.abs(at.top - top) < height / 2
  }
  const index = [...box.querySelectorAll('.van-swipe-item')].findIndex(isInSight)
  box.scrollTo(0, 0)
  if (index >= 0) swipe?.swipeTo(index, { immediate: true })
}
