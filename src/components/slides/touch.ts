/** Directions of a movement; `none` is a tap. */
export const direction = { none: 0, up: 1, down: 2, left: 3, right: 4 } as const
export type Direction = (typeof direction)[keyof typeof direction]

/** Answers false where it didn't take the movement for a swipe: it may still be a tap. */
export type SwipeHandler = (event: TouchEvent, from: Touch) => unknown

const TAP = 10
/** A mouse ends its drag with a click, which comes right after. */
const CLICK_FOLLOWS = 100

/** In degrees, from -180 to 180; y grows downwards. */
const getAngle = (dx: number, dy: number): number => (180 * Math.atan2(dy, dx)) / Math.PI

function getDirection(startX: number, startY: number, endX: number, endY: number): Direction {
  const dx = endX - startX
  const dy = endY - startY
  if (Math.abs(dx) < TAP && Math.abs(dy) < TAP) return direction.none
  const angle = getAngle(dx, dy)
  if (angle >= -135 && angle <= -45) return direction.up
  if (angle > 45 && angle < 135) return direction.down
  return angle >= -45 && angle <= 45 ? direction.right : direction.left
}

/** Listens for swipes on an element, or on the first that matches a selector. The answer ends it. */
function init(
  target: string | Element,
  capture: boolean,
  left?: SwipeHandler,
  right?: SwipeHandler,
  up?: SwipeHandler,
  down?: SwipeHandler,
): () => void {
  const area = typeof target === 'string' ? document.querySelector(target) : target
  if (!(area instanceof HTMLElement)) return () => {}
  const handlers = [undefined, up, down, left, right]
  let start: Touch | undefined

  const began = ({ touches, target: touched }: TouchEvent) => {
    start = touches.length === 1 && !hasOwnDrag(touched, area) ? touches[0] : undefined
  }
  const ended = (event: TouchEvent) => {
    const end = event.changedTouches[0]
    if (!start || !end) return
    const from = start
    const handler = handlers[getDirection(from.pageX, from.pageY, end.pageX, end.pageY)]
    start = undefined
    if (handler && handler(event, from) !== false) swallowClick(area)
  }
  const cancelled = () => (start = undefined)

  area.addEventListener('touchstart', began, { passive: true })
  area.addEventListener('touchend', ended, { capture })
  area.addEventListener('touchcancel', cancelled)
  return () => {
    area.removeEventListener('touchstart', began)
    area.removeEventListener('touchend', ended, { capture })
    area.removeEventListener('touchcancel', cancelled)
  }
}

/** The finger moves a wide table, or the cursor in the text being written. */
function hasOwnDrag(touched: EventTarget | null, area: Element): boolean {
  let element = touched as Element | null
  if (element && element === document.activeElement?.closest('input, textarea')) return true
  for (; element && element !== area; element = element.parentElement) {
    const isWide = element.scrollWidth > element.clientWidth
    if (isWide && /auto|scroll/.test(getComputedStyle(element).overflowX)) return true
  }
  return false
}

function swallowClick(area: Element) {
  const swallow = (event: Event) => {
    event.preventDefault()
    event.stopPropagation()
  }
  area.addEventListener('click', swallow, { capture: true })
  setTimeout(() => area.removeEventListener('click', swallow, { capture: true }), CLICK_FOLLOWS)
}

export default { getAngle, getDirection, init }
