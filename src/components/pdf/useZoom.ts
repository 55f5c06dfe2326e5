import { type Ref, nextTick, onBeforeUnmount, onMounted, ref } from 'vue'

const LARGEST = 4
export const STEP = 1.25

const distance = ([a, b]: TouchList | Touch[]) =>
  Math.hypot(a!.clientX - b!.clientX, a!.clientY - b!.clientY)

/** Zooms what scrolls in `area` by two fingers or by steps, around the point that is looked at. */
export function useZoom(area: Ref<HTMLElement | null>) {
  const scale = ref(1)
  let pinch: { distance: number; scale: number } | undefined

  async function zoomTo(wanted: number, clientX?: number, clientY?: number): Promise<void> {
    const box = area.value!
    const { left, top, width, height } = box.getBoundingClientRect()
    const x = clientX === undefined ? width / 2 : clientX - left
    const y = clientY === undefined ? height / 2 : clientY - top
    const next = Math.min(Math.max(wanted, 1), LARGEST)
    const growth = next / scale.value
    if (growth === 1) return
    const { scrollLeft, scrollTop } = box
    scale.value = next
    await nextTick()
    box.scrollLeft = (scrollLeft + x) * growth - x
    box.scrollTop = (scrollTop + y) * growth - y
  }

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
    addscale: () => zoomTo(scale.value * STEP),
    minus: () => zoomTo(scale.value / STEP),
    reset: () => (scale.value = 1),
  }
}
