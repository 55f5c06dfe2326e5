import { isSecondTap } from '../commons/screen/secondTap'

/**
 * A tap goes to what it was aimed at. What comes late pushes what is beneath it, and a tap just then would hit
 * something else; on a screen that the member has touched, `steady` keeps most things where they are. And a hand that
 * trembles taps twice.
 */

/** Sooner, in ms, nobody reacts to what has moved. */
const REACTION = 300
/** For so long, in ms, what moves is the member's own doing. */
const OWN_DOING = 500
/** So soon, in ms, a finger's click follows it. Any other comes from a key or a screen reader. */
const CLICK_FOLLOWS = 500
const TARGETS =
  'a, button, input, label, textarea, [role=button], [role=checkbox], [role=link], [role=radio], [role=tab]'

type Place = [target: HTMLElement, box: DOMRect, since: number]

/** A second tap would undo the first, or pass by what it has brought. */
const SWITCHES = '.one-step, [type=checkbox], [aria-checked], [aria-expanded], [aria-pressed]'

/** What could be tapped, and where, while the page last stood still. */
let seen: Place[] = []
let seenAt = -Infinity
let pushedAt = -Infinity
let looking: ReturnType<typeof setTimeout> | undefined
let aim: Place | undefined
let liftedAt = -Infinity
let tapped: Element | undefined
let wasSpare = false
/** Since the member last paused. */
let hadSpare = false

const isFresh = () => performance.now() - pushedAt < REACTION

function isPushed([target, before]: Place): boolean {
  const { left, top, width } = target.getBoundingClientRect()
  return width === before.width && left === before.left && Math.abs(top - before.top) >= 1
}

const sizes = new ResizeObserver(() => {
  if (isFresh()) return
  // The page hasn't rested since the last push, such as in a busy chat: what stands there now counts.
  if (seenAt < pushedAt) look()
  else if (seen.some(isPushed)) {
    pushedAt = performance.now()
    lookSoon()
  }
})

/** Since when a target has stood where it is. */
let standing = new Map<Element, Place>()
function sinceWhen(target: Element, { top, left }: DOMRect): number {
  const [, box, since] = standing.get(target) ?? []
  return box?.top === top && box.left === left ? since! : seenAt
}

/** Only into what is in sight: of long papers the browser hasn't laid out the rest. */
function lookInto(element: Element): void {
  for (const one of element.children) {
    const box = one.getBoundingClientRect()
    if (box.height && (box.bottom <= 0 || box.top >= window.innerHeight)) continue
    if (one.matches(TARGETS)) seen.push([one as HTMLElement, box, sinceWhen(one, box)])
    else sizes.observe(one)
    lookInto(one)
  }
}

function look(): void {
  looking = undefined
  if (isFresh()) return lookSoon()
  standing = new Map(seen.map((place) => [place[0], place]))
  seen = []
  seenAt = performance.now()
  lookInto(document.body)
}

function lookSoon(): void {
  looking ??= setTimeout(look, REACTION)
}

function forget(): void {
  seen = []
  clearTimeout(looking)
  looking = setTimeout(look, OWN_DOING)
}

const targetOf = ({ target }: Event) =>
  target instanceof Element ? target.closest<HTMLElement>(TARGETS) : null
const roomOf = (element: Element) => element.closest('main, [role=dialog]')

/** What stood there before the push, if that has moved away. */
function pushedFrom({ clientX: x, clientY: y, target }: PointerEvent): Place | undefined {
  const stood = seen.findLast(
    ([one, { left, right, top, bottom }]) =>
      x >= left && x < right && y >= top && y < bottom && roomOf(one) === roomOf(target as Element),
  )
  // Nor does anybody aim at what has only just appeared.
  const wasSeen = stood && pushedAt - stood[2] >= REACTION
  return wasSeen && stood[0].isConnected && isPushed(stood) ? stood : undefined
}

function touch(event: PointerEvent): void {
  const now = targetOf(event) ?? document.body
  aim = (isFresh() && pushedFrom(event)) || [now, now.getBoundingClientRect(), 0]
}

function drop(event: Event): void {
  event.preventDefault()
  event.stopImmediatePropagation()
}

function isSwitch(target: Element): boolean {
  const field = target.closest('label')?.control ?? target
  return Boolean(field.closest(SWITCHES))
}

/**
 * The second half of a double tap, on the same switch or on what the first one has brought there. Who taps on as fast
 * means it.
 */
function isSpare(event: Event): boolean {
  const now = targetOf(event) ?? document.body
  const isSecond = isSecondTap()
  hadSpare &&= isSecond
  const isMeant = now === tapped ? hadSpare || !isSwitch(event.target as Element) : wasSpare
  wasSpare = isSecond && !isMeant
  hadSpare ||= wasSpare
  if (!wasSpare) tapped = now
  return wasSpare
}

function click(event: MouseEvent): void {
  const aimed = aim
  // A label passes its click on to its field.
  if (!event.isTrusted || !aimed || performance.now() - liftedAt > CLICK_FOLLOWS) return
  aim = undefined
  if (isSpare(event)) return drop(event)
  if (targetOf(event) === aimed[0] || !isPushed(aimed)) return forget()
  drop(event)
  aimed[0].focus({ preventScroll: true })
  aimed[0].click()
}

/** Words alone change where nothing is aimed at, or push: a countdown needs no look each second. */
const hasElements = ({ addedNodes, removedNodes }: MutationRecord) =>
  [...addedNodes, ...removedNodes].some((node) => node instanceof Element)
new MutationObserver((changes) => changes.some(hasElements) && lookSoon()).observe(document.body, {
  childList: true,
  subtree: true,
})
for (const type of ['load', 'transitionend', 'animationend'])
  document.addEventListener(type, lookSoon, true)
document.addEventListener('scroll', forget, true)
window.addEventListener('resize', forget)
document.addEventListener('pointerdown', touch, true)
document.addEventListener('pointerup', () => (liftedAt = performance.now()), true)
document.addEventListener('pointercancel', () => (aim = undefined), true)
document.addEventListener('click', click, true)
lookSoon()
