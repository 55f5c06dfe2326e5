import type { ScrollPosition } from '@/components/list/scroller'

/** Less than a finger's tremble. */
const STEP = 8

/** Tells which way a list moves: true while the member reads on. */
export function useDirection(turned: (isDown: boolean) => unknown) {
  let last = 0
  return ({ y }: ScrollPosition): void => {
    if (Math.abs(y - last) < STEP) return
    turned(y > last && y > 0)
    last = y
  }
}
