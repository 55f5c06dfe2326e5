import { type Ref, onMounted } from 'vue'
import type { Point } from './graph'

interface Gestures {
  /** Moves by pixels, and grows around a point. */
  roam: (dx: number, dy: number, growth?: number, around?: Point) => void
  /** Nothing moves any more. */
  settle: () => void
  tap: (finger: Point) => void
}

/** A finger that moves less than this taps. */
const STILL = 8

/** One finger moves, two also zoom, and so does the wheel of a mouse. */
export function useGestures(
  area: Readonly<Ref<HTMLElement | null>>,
  { roam, settle, tap }: Gestures,
): void {
  const fingers = new Map<number, Point>()
  let start: Point | undefined

  const pointOf = ({ clientX, clientY }: MouseEvent): Point => {
    const { left, top } = area.value!.getBoundingClientRect()
    return { x: clientX - left, y: clientY - top }
  }
  /** The middle of the fingers, and how far they are apart. */
  function grip(): Point & { width: number } {
    const [one, other = one] = [...fingers.values()] as [Point, Point?]
    return {
      x: (one.x + other.x) / 2,
      y: (one.y + other.y) / 2,
      width: Math.hypot(one.x - other.x, one.y - other.y),
    }
  }

  function down(event: PointerEvent) {
    fingers.set(event.pointerId, pointOf(event))
    start = fingers.size === 1 ? pointOf(event) : undefined
    area.value!.setPointerCapture(event.pointerId)
  }

  function move(event: PointerEvent) {
    if (!fingers.has(event.pointerId)) return
    const before = grip()
    const now = pointOf(event)
    if (start && Math.hypot(now.x - start.x, now.y - start.y) < STILL) return
    start = undefined
    fingers.set(event.pointerId, now)
    const after = grip()
    roam(
      after.x - before.x,
      after.y - before.y,
      before.width && after.width ? after.width / before.width : 1,
      after,
    )
  }

  function up(event: PointerEvent) {
    fingers.delete(event.pointerId)
    if (!fingers.size) settle()
    if (start && event.type === 'pointerup') tap(start)
    start = undefined
  }

  let still: ReturnType<typeof setTimeout> | undefined

  function wheel(event: WheelEvent) {
    event.preventDefault()
    roam(0, 0, Math.exp(-event.deltaY / 400), pointOf(event))
    clearTimeout(still)
    still = setTimeout(settle, 150)
  }

  onMounted(() => {
    const element = area.value!
    element.addEventListener('pointerdown', down)
    element.addEventListener('pointermove', move)
    element.addEventListener('pointerup', up)
    element.addEventListener('pointercancel', up)
    element.addEventListener('wheel', wheel)
    // After a quick drag the browser would swallow the next tap, as if that stopped a list.
    element.addEventListener('touchmove', (event) => event.preventDefault(), { passive: false })
  })
}
