/** The UI kit and the slides listen to touch alone. A finger on a laptop's own screen speaks for itself. */
let touched: Element | undefined
let start = { x: 0, y: 0 }
let hasMoved = false
/** What was marked before, or by a double click, is none of this drag. */
let isMarking = false

/** What a drag up or down marks: no list is pulled by it. */
function isText(element: Element): boolean {
  if (getComputedStyle(element).getPropertyValue('-webkit-user-select') === 'none') return false
  const hasWords = [...element.childNodes].some((one) => one instanceof Text && one.data.trim())
  return hasWords || element.matches('input, textarea')
}

function tell(type: string, event: PointerEvent): void {
  const { clientX, clientY, pageX, pageY, screenX, screenY } = event
  const place = { clientX, clientY, pageX, pageY, screenX, screenY }
  const point = { identifier: 0, target: touched, ...place }
  const touches = /start|move/.test(type) ? [point] : []
  const told = new Event(type, { bubbles: true, cancelable: true, composed: true })
  const fields = { touches, targetTouches: touches, changedTouches: [point] }
  touched!.dispatchEvent(Object.assign(told, fields))
}

function down(event: PointerEvent): void {
  if (event.pointerType !== 'mouse' || event.button !== 0) return
  touched = event.target as Element
  start = { x: event.clientX, y: event.clientY }
  hasMoved = isMarking = false
  tell('touchstart', event)
}

function move(event: PointerEvent): void {
  if (!touched || event.pointerType !== 'mouse') return
  hasMoved = true
  const isAcross = Math.abs(event.clientX - start.x) > Math.abs(event.clientY - start.y)
  if (isAcross || !isText(touched)) tell('touchmove', event)
  else leave('touchcancel', event)
}

/** Words that a drag has marked turn no page. */
function up(event: PointerEvent): void {
  const hasMarked = isMarking && String(getSelection()).trim()
  leave(hasMarked ? 'touchcancel' : 'touchend', event)
}

function leave(type: string, event: PointerEvent): void {
  if (!touched || event.pointerType !== 'mouse') return
  tell(type, event)
  touched = undefined
}

window.addEventListener('pointerdown', down, true)
window.addEventListener('pointermove', move, true)
window.addEventListener('pointerup', up, true)
window.addEventListener('pointercancel', (event) => leave('touchcancel', event), true)
document.addEventListener('selectionchange', () => (isMarking = hasMoved))
