import { type Ref, onBeforeUnmount, onMounted } from 'vue'

/** Less than this is a click with an unsteady hand. */
const SLACK = 5

/** Lets a mouse drag what a finger would. */
export function useMouseDrag(area: Readonly<Ref<HTMLElement | null>>): void {
  let last: { x: number; y: number } | undefined
  let isDragged = false

  const start = (event: PointerEvent) => {
    const isText = (event.target as Element).closest('input, textarea, [contenteditable]')
    if (event.pointerType !== 'mouse' || event.button !== 0 || isText) return
    last = { x: event.clientX, y: event.clientY }
    isDragged = false
    window.addEventListener('pointermove', move)
    window.addEventListener('pointerup', end, { once: true })
  }

  const move = ({ clientX: x, clientY: y }: PointerEvent) => {
    if (!last || !area.value) return
    if (!isDragged && Math.hypot(x - last.x, y - last.y) < SLACK) return
    isDragged = true
    getSelection()?.removeAllRanges()
    area.value.scrollBy(last.x - x, last.y - y)
    last = { x, y }
  }

  const end = () => {
    last = undefined
    window.removeEventListener('pointermove', move)
    // The click that the release may cause comes first.
    setTimeout(() => (isDragged = false))
  }

  const keepClick = (event: Event) => {
    if (!isDragged) return
    event.preventDefault()
    event.stopPropagation()
  }
  const keepStill = (event: Event) => event.preventDefault()

  onMounted(() => {
    area.value?.addEventListener('pointerdown', start)
    area.value?.addEventListener('click', keepClick, true)
    area.value?.addEventListener('dragstart', keepStill)
  })
  onBeforeUnmount(end)
}
