// The UI kit listens to touch alone.
import '@vant/touch-emulator'

/** Of the height that is seen. */
const STEPS: Partial<Record<string, number>> = {
  PageDown: 0.9,
  PageUp: -0.9,
  ArrowDown: 0.1,
  ArrowUp: -0.1,
}

const scrolls = (element: Element) =>
  element.scrollHeight > element.clientHeight + 1 &&
  /auto|scroll/.test(getComputedStyle(element).overflowY)

/** Screens scroll in areas of their own, which the keyboard doesn't reach before one is clicked. */
document.addEventListener('keydown', (event) => {
  const step = STEPS[event.key]
  const isFree = event.target === document.body || (event.target as Element).matches('h1')
  if (!step || !isFree || event.defaultPrevented) return
  let area = document.elementFromPoint(window.innerWidth / 2, window.innerHeight / 2)
  while (area && !scrolls(area)) area = area.parentElement
  if (!area) return
  event.preventDefault()
  area.scrollBy(0, step * area.clientHeight)
})
