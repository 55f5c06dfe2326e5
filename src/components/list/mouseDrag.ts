/** Less than this is a click with an unsteady hand. */
const SLACK = 5

/** Up and down there is the wheel, and a drag marks the text. */
const isWide = (area: HTMLElement) =>
  area.scrollWidth > area.clientWidth + 1 && getComputedStyle(area).overflowX !== 'hidden'

/** The mouse scrolls a row as a finger does: by dragging what is in it. */
export function letDrag(area: HTMLElement): void {
  let last: { x: number; y: number } | undefined
  let isDragged = false

  const move = ({ clientX: x, clientY: y }: PointerEvent) => {
    if (!last) return
    if (!isDragged && Math.hypot(x - last.x, y - last.y) < SLACK) return
    isDragged = true
    if (!isWide(area)) return
    getSelection()?.removeAllRanges()
    area.scrollBy(last.x - x, last.y - y)
    last = { x, y }
  }

  const end = () => {
    last = undefined
    window.removeEventListener('pointermove', move)
    // The click that the release may cause comes first.
    setTimeout(() => (isDragged = false))
  }

  area.addEventListener('pointerdown', (event) => {
    const isText = (event.target as Element).closest('input, textarea, [contenteditable]')
    if (event.pointerType !== 'mouse' || event.button !== 0 || isText) return
    last = { x: event.clientX, y: event.clientY }
    isDragged = false
    window.addEventListener('pointermove', move)
    window.addEventListener('pointerup', end, { once: true })
  })
  area.addEventListener(
    'click',
    (event) => {
      if (!isDragged) return
      event.preventDefault()
      event.stopPropagation()
    },
    true,
  )
  area.addEventListener('dragstart', (event) => event.preventDefault())
}
