import { type ShallowRef, computed, nextTick, onBeforeUnmount, onMounted, ref } from 'vue'
import { useBoxSize } from '../view/useBoxSize'

const LARGEST = 4
export const STEP = 1.25
/** Pages get no narrower, in px. Phones have less room, also on their side, and a page always fills it. */
const NARROWEST = 960

const distance = ([a, b]: TouchList | Touch[]) =>
  Math.hypot(a!.clientX - b!.clientX, a!.clientY - b!.clientY)

/** Zooms what scrolls in `area` by two fingers or by steps, around the point that is looked at. */
export function useZoom(area: Readonly<ShallowRef<HTMLElement | null>>) {
  const scale = ref(1)
  /** Back in a narrow place, what was made smaller fills it at once, before anything asks which page is seen. */
  const size = computed(() => ({
    width: `${scale.value * 100}%`,
    minWidth: `min(${NARROWEST}px, 100%)`,
  }))
  const smallest = () => Math.min(NARROWEST / area.value!.clientWidth, 1)
  let pinch: { distance: number; scale: number } | undefined

  async function zoomTo(wanted: number, clientX?: number, clientY?: number): Promise<void> {
    const box = area.value!
    const { left, top, width, height } = box.getBoundingClientRect()
    const x = clientX === undefined ? width / 2 : clientX - left
    const y = clientY === undefined ? height / 2 : clientY - top
    const next = Math.min(Math.max(wanted, smallest()), LARGEST)
    const growth = next / scale.value
    if (growth === 1) return
    /** What is narrower than its place stands in the middle. */
    const across = Math.max(next, 1) / Math.max(scale.value, 1)
    const { scrollLeft, scrollTop } = box
    scale.value = next
    await nextTick()
    box.scrollLeft = (scrollLeft + x) * across - x
    box.scrollTop = (scrollTop + y) * growth - y
  }

  useBoxSize(area, () => (scale.value = Math.max(scale.value, smallest())))

  function onTouchStart({ touches }: TouchEvent) {
    pinch = touches.length === 2 ? { distance: distance(touches), scale: scale.value } : undefined
  }

  function onTouchMove(event: TouchEvent) {
    const { touches } = event
    if (!pinch || touches.length !== 2) return
    event.preventDefault()
    const [a, b] = touches as unknown as [Touch, Touch]
    const wanted = (pinch.scale * distance(touches)) / pinch.distance
    void zoomTo(wanted, (a.clientX + b.clientX) / 2, (a.clientY + b.clientY) / 2)
  }

  onMounted(() => {
    area.value!.addEventListener('touchstart', onTouchStart, { passive: true })
    // Passive, as it would be by default, it couldn't keep the page from moving along.
    area.value!.addEventListener('touchmove', onTouchMove, { passive: false })
  })
  onBeforeUnmount(() => {
    area.value?.removeEventListener('touchstart', onTouchStart)
    area.value?.removeEventListener('touchmove', onTouchMove)
  })

  return {
    scale,
    /** For what `area` holds. */
    size,
    addscale: () => zoomTo(scale.value * STEP),
    minus: () => zoomTo(scale.value / STEP),
    /** Takes back what was enlarged. */
    reset: () => (scale.value = Math.min(scale.value, 1)),
  }
}
