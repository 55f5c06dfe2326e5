/**
 * What comes late above what is in sight would push it from under the finger. So the areas that the member has
 * touched, has come back to, or was led to a part of, scroll by as much, before anything is drawn. They do so at rest: a
 * fling or a pull goes its own way.
 */

interface Area {
  element: HTMLElement
  /** How far it was scrolled. */
  scrolled: number
}

interface Part {
  element: Element
  /** Its place on the screen. */
  top: number
}

/** A scroll that has stood still for so long, in ms, is over. */
const REST = 150
/** A finger that goes down by so much, in px, pulls the list. */
const PULL = 10
/** Of an area's height: where thumbs go. */
const THUMB = 0.6
/** A tap on these may open something, which may push the rest. */
const BUTTONS = 'a, button, [role=button], [role=tab]'
/** Of a list in which one part is open at a time: its rows come beneath it, and those of another go. */
const TITLES = '.fold-title'
/**
 * They can't hold the place: new rows come before what ends a list, and what lies over it or beside the page in sight
 * stands still.
 */
const LOOSE = '[aria-live], [role=status], [inert], .to-top'

/** Around the finger, or what was led to: the innermost first. */
let areas: Area[] = []
/** What stands where the finger was or will be: from the whole content to its smallest part. */
let held: Part[] = []
/** A title that was tapped, or what was led to: it holds the place in the stead of all else, until the next touch. */
let anchor: Element | null = null
let touchedAt = 0
let rest: ReturnType<typeof setTimeout> | undefined

const topOf = (element: Element) => element.getBoundingClientRect().top
const isShown = ({ element }: Part) => element.getClientRects().length > 0

function letGo(): void {
  clearTimeout(rest)
  held = []
}

/** The last one that begins above a height. */
function partAt(height: number, whole: Element): Element | undefined {
  const isAbove = (one: Element) => {
    const box = one.getBoundingClientRect()
    return box.height > 0 && box.top <= height && !one.matches(LOOSE)
  }
  return [...whole.children].toReversed().find(isAbove)
}

function holdAt(height: number): void {
  letGo()
  for (const area of areas) area.scrolled = area.element.scrollTop
  if (anchor) return void held.push({ element: anchor, top: topOf(anchor) })
  let part = partAt(height, areas[areas.length - 1]!.element)
  for (; part; part = partAt(height, part)) held.push({ element: part, top: topOf(part) })
}

function holdAtRest(): void {
  letGo()
  rest = setTimeout(() => {
    const { top, height } = areas[0]!.element.getBoundingClientRect()
    holdAt(top + height * THUMB)
  }, REST)
}

function keep(): void {
  if (!held.length) return
  held = held.filter(isShown)
  const part = held[held.length - 1]
  // Another screen has come.
  if (!part) return leave()
  // The browser has held it already, or the screen itself scrolls. As rows go, a list may only have become too short.
  if (!anchor && areas.some(({ element, scrolled }) => element.scrollTop !== scrolled))
    return holdAtRest()
  for (const area of areas) {
    const shift = topOf(part.element) - part.top
    // A single px from the end of a list may be the member's own.
    if (Math.abs(shift) > 1) area.element.scrollTop += shift
    area.scrolled = area.element.scrollTop
  }
  for (const one of held) one.top = topOf(one.element)
}

const sizes = new ResizeObserver(keep)
const arrivals = new MutationObserver((records) => {
  for (const { addedNodes } of records)
    for (const one of addedNodes) if (one instanceof Element) sizes.observe(one)
})

function liftAnchor(): void {
  anchor = null
  for (const { element } of areas) element.style.overflowAnchor = ''
}

function leave(): void {
  letGo()
  liftAnchor()
  areas = []
  sizes.disconnect()
  arrivals.disconnect()
}

function watchAround(part: Element): void {
  leave()
  for (let one: Element | null = part; one; one = one.parentElement)
    if (/auto|scroll/.test(getComputedStyle(one).overflowY))
      areas.push({ element: one as HTMLElement, scrolled: 0 })
  for (const { element } of areas) {
    arrivals.observe(element, { childList: true })
    for (const one of element.children) sizes.observe(one)
  }
}

function touch({ target, clientY }: PointerEvent): void {
  watchAround(target as Element)
  touchedAt = clientY
  if (areas.length) holdAt(clientY)
}

function move({ touches }: TouchEvent): void {
  if (touches[0]!.clientY - touchedAt > PULL) letGo()
}

function scroll({ target }: Event): void {
  const area = areas.find(({ element }) => element === target)
  if (!area || area.element.scrollTop === area.scrolled) return
  const { scrollTop, clientHeight, scrollHeight } = area.element
  const isAtEnd = scrollTop + clientHeight >= scrollHeight - 1
  // A list that has become shorter goes up by itself.
  if (anchor && scrollTop < area.scrolled && isAtEnd) return keep()
  // By a wheel or keys the member goes on from there.
  liftAnchor()
  // The top of a list shows what is new, unless a finger has brought it there.
  if (scrollTop > 0 || touchedAt) holdAtRest()
  else letGo()
}

function holdPart(part: Element): void {
  anchor = part
  // The browser would hold what stands beneath it.
  for (const { element } of areas) element.style.overflowAnchor = 'none'
  holdAt(0)
}

function click({ target }: Event): void {
  if (!(target as Element).closest(BUTTONS)) return
  letGo()
  liftAnchor()
  const tapped = (target as Element).closest(TITLES)
  if (tapped) holdPart(tapped)
}

/** Scrolls to a part of the screen, which stays there until the next touch. */
export function leadTo(part: Element, block: ScrollLogicalPosition = 'start'): void {
  part.scrollIntoView({ block })
  watchAround(part)
  holdPart(part)
}

/**
 * A list stands again as it was left. The row that was opened may go elsewhere in it: the first one in sight holds the
 * place.
 */
async function restored({ target }: Event): Promise<void> {
  const area = target as Element
  // Where its screen was opened anew, it begins at its top only now.
  await Promise.resolve()
  if (!area.scrollTop || area.closest('[inert]')) return
  touchedAt = 0
  watchAround(area)
  holdAt(topOf(area))
}

/** A field that grows pushes what is beneath it. */
function write({ target }: Event): void {
  if (held.length) holdAt(topOf(target as Element) + 1)
}

document.addEventListener('pointerdown', touch, true)
document.addEventListener('touchmove', move, { capture: true, passive: true })
document.addEventListener('scroll', scroll, true)
document.addEventListener('click', click, true)
document.addEventListener('input', write, true)
document.addEventListener('restored', restored, true)
