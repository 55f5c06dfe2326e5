/*
 * Compares where a lone finger lands with where it lifts, and turns the page if it went far enough
 * sideways. The edges are read when the touch starts, so a swipe that scrolls an enlarged page to
 * its edge doesn't also turn it.
 */
import { type Ref, onMounted } from 'vue'

const FAR = 50
/** Room for rounding. */
const NEAR = 2

/** Turns the page by a swipe to the side, once an enlarged page is scrolled to its edge. */
export function usePageSwipe(area: Ref<HTMLElement | null>, turn: (by: 1 | -1) => void): void {
  let start: { x: number; y: number; isAtStart: boolean; isAtEnd: boolean } | undefined

  onMounted(() => {
    const box = area.value!
    box.addEventListener(
      'touchstart',
      ({ touches }) => {
        const { scrollLeft, clientWidth, scrollWidth } = box
        const { clientX: x, clientY: y } = touches[0]!
        const isAtEnd = scrollLeft + clientWidth >= scrollWidth - NEAR
        // A second finger clears the start, so a pinch turns nothing.
        start = touches.length === 1 ? { x, y, isAtStart: scrollLeft <= NEAR, isAtEnd } : undefined
      },
      { passive: true },
    )
    box.addEventListener('touchend', ({ changedTouches }) => {
      if (!start) return
      const across = changedTouches[0]!.clientX - start.x
      const along = changedTouches[0]!.clientY - start.y
      const { isAtStart, isAtEnd } = start
      start = undefined
      // 60 px across passes with 30 along (limit 50), but not with 50 along (limit 75).
      if (Math.abs(across) < Math.max(FAR, 1.5 * Math.abs(along))) return
      if (across < 0 && isAtEnd) turn(1)
      if (across > 0 && isAtStart) turn(-1)
    })
  })
}
