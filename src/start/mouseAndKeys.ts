import { FIELDS } from '../commons/screen/moveFocus'
import './mouseAsFinger'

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

/** Screens scroll in areas of their own. */
function areaAround(element: Element | null): Element | null {
  let area = element
  while (area && !scrolls(area)) area = area.parentElement
  return area
}

const areaInSight = () =>
  areaAround(document.elementFromPoint(window.innerWidth / 2, window.innerHeight / 2))

/** The keyboard doesn't reach an area from outside. */
document.addEventListener('keydown', (event) => {
  const step = STEPS[event.key]
  const target = event.target as Element
  if (!step || event.defaultPrevented || target.matches(FIELDS) || areaAround(target)) return
  const area = areaInSight()
  if (!area) return
  event.preventDefault()
  area.scrollBy(0, step * area.clientHeight)
})

/** Nor does the wheel from beside the page, or from a bar above or beneath. A pinch on a trackpad is a wheel, too. */
document.addEventListener(
  'wheel',
  ({ target, deltaY, ctrlKey }) => {
    if (!ctrlKey && deltaY && !areaAround(target as Element)) areaInSight()?.scrollBy(0, deltaY)
  },
  { passive: true },
)

/** The browser would open a file that misses its field in the place of the client, and of what is typed there. */
function refuse(event: DragEvent): void {
  const { dataTransfer, defaultPrevented, target } = event
  const isField = target instanceof Element && target.matches('input[type=file]')
  if (defaultPrevented || isField || !dataTransfer?.types.includes('Files')) return
  event.preventDefault()
  dataTransfer.dropEffect = 'none'
}
for (const type of ['dragover', 'drop'] as const) window.addEventListener(type, refuse)
