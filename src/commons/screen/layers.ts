import { shallowReactive } from 'vue'
import type { Router } from 'vue-router'
import { followTaps, memberPlace, moveFocus } from './moveFocus'

/** What lies over the screen: a box, a sheet, an enlarged picture. */
export interface Layer {
  close(): unknown
  /** It concerns the member, not the screen. */
  lasts?: boolean | undefined
  /** Its place among the others, as long as it is open: their screen may be put aside meanwhile. */
  place?: number | undefined
}

const layers = shallowReactive<Layer[]>([])
export const topLayer = (): Layer | undefined => layers[layers.length - 1]

const position = () => Number(window.history.state?.position)
/** Where the shown screen stands in the history. */
let shownAt = position()
/** While a guard is asked: the browser has gone back already. */
export const isStepBack = (): boolean => position() < shownAt

/** Longer, in ms, no browser takes to put a refused step back right. */
const PUT_RIGHT = 300

/**
 * A step back closes the top layer and leaves the member on the screen. Guards of a screen that has
 * something to ask before it is left ask here first, because the router calls them before all others.
 */
export function backClosesLayer(): boolean {
  const top = topLayer()
  if (!top || !isStepBack()) return false
  // Whoever waits for a box may go back next. That step must not meet the router's, which puts this one right.
  const close = () => {
    clearTimeout(timer)
    window.removeEventListener('popstate', close)
    if (layers.includes(top)) top.close()
  }
  const timer = setTimeout(close, PUT_RIGHT)
  window.addEventListener('popstate', close)
  return true
}

/** Before a screen is left by itself: a step back would only close what lies on top. */
export function closeLayers(): void {
  for (const layer of layers.toReversed()) if (!layer.lasts) layer.close()
}

export function followLayers(router: Router): void {
  router.beforeEach(() => !backClosesLayer())
  router.afterEach((_to, _from, failure) => {
    if (!failure) shownAt = position()
  })
  // Before the kit's own answers to the key, which would close two layers at once.
  document.addEventListener('keydown', escape, true)
  document.addEventListener('keydown', stayInside, true)
  followTaps()
}

function escape(event: KeyboardEvent): void {
  const top = topLayer()
  if (event.key !== 'Escape' || event.isComposing || !top) return
  event.preventDefault()
  event.stopPropagation()
  top.close()
}

/** The boxes in which the focus stays. */
const boxes = new WeakMap<Layer, HTMLElement>()
const STOPS = 'a[href], button, input, select, textarea, iframe, [contenteditable], [tabindex]'

/** Tab goes round in the box on top. */
function stayInside(event: KeyboardEvent): void {
  const top = topLayer()
  const box = top && boxes.get(top)
  if (event.key !== 'Tab' || !box?.isConnected) return
  const stops = [...box.querySelectorAll<HTMLElement>(STOPS)].filter(
    (stop) =>
      stop.tabIndex >= 0 &&
      !stop.matches(':disabled') &&
      !stop.closest('[inert]') &&
      stop.getClientRects().length,
  )
  const [first, last] = [stops[0] ?? box, stops[stops.length - 1] ?? box]
  const { activeElement: now } = document
  const isInside = now !== box && box.contains(now)
  if (isInside ? now !== (event.shiftKey ? first : last) : now === box && !event.shiftKey) return
  event.preventDefault()
  ;(event.shiftKey ? last : first).focus()
}

let opened = 0

/** Puts a layer on top, and the focus into it. The returned function takes it off again. */
export function layOver(layer: Layer): () => void {
  const place = (layer.place ??= ++opened)
  const above = layers.findIndex((one) => one.place! > place)
  layers.splice(above < 0 ? layers.length : above, 0, layer)
  const giveBack = takeFocus(layer)
  return () => {
    const index = layers.indexOf(layer)
    if (index < 0) return
    layers.splice(index, 1)
    closeOff()
    giveBack()
  }
}

const openBoxes = () =>
  layers.flatMap((layer) => boxes.get(layer) ?? []).filter((box) => box.isConnected)
export const isBoxOpen = (): boolean => openBoxes().length > 0

let closedOff: HTMLElement[] = []

/** Whoever can't see finds only the box on top, and can use nothing behind it. */
function closeOff(): void {
  for (const part of closedOff) part.inert = false
  const open = openBoxes()
  const top = open.pop()
  const rooms = [document.querySelector('main') ?? [], open].flat()
  closedOff = top ? rooms.flatMap((room) => partsBeside(top, room)).filter((one) => !one.inert) : []
  for (const part of closedOff) part.inert = true
}

/** All of the room but the box, which may stand within. What darkens the room takes taps. */
function partsBeside(box: HTMLElement, room: HTMLElement): HTMLElement[] {
  if (!room.contains(box)) return [room]
  const parts: HTMLElement[] = []
  for (let within = box; within !== room; within = within.parentElement!) {
    const others = [...within.parentElement!.children] as HTMLElement[]
    parts.push(...others.filter((one) => one !== within && !one.matches('.van-overlay')))
  }
  return parts
}

const dialogs = () =>
  [...document.querySelectorAll<HTMLElement>('[role="dialog"], [role="alertdialog"]')].filter(
    (dialog) => dialog.getClientRects().length,
  )

/** Where the kit writes what a box is about. */
const TITLES = '.van-dialog__header, .van-dialog__message, .van-picker__title'

/** Sheets that are called by what has opened them, which may be something else the next time. */
const calledByOpener = new WeakSet<HTMLElement>()

/**
 * A box without a name is called by its heading, or else by what has opened it. The kit writes the words where
 * their place is asked for.
 */
function name(box: HTMLElement, place: number, opener: HTMLElement | null): void {
  if (box.hasAttribute('aria-label') && !calledByOpener.has(box)) return
  const words = [...box.querySelectorAll(TITLES)]
  const heading = box.querySelector('h1, h2, h3')
  if (!words.length && heading) words.push(heading)
  const ids = words.map((one, index) => (one.id ||= `box-${place}-${index}`))
  if (ids.length) return box.setAttribute('aria-labelledby', ids.join(' '))
  calledByOpener.add(box)
  box.setAttribute('aria-label', opener?.getAttribute('aria-label') ?? opener?.textContent ?? '')
}

function takeFocus(layer: Layer): () => void {
  const before = memberPlace()
  const older = new Set(dialogs())
  let own: HTMLElement | undefined
  requestAnimationFrame(() => {
    if (topLayer() !== layer) return
    own = dialogs().find((dialog) => !older.has(dialog))
    if (!own) return
    boxes.set(layer, own)
    name(own, layer.place!, before)
    // What the browser shows in full screen lies over everything else.
    const { fullscreenElement: full } = document
    if (full && !full.contains(own)) void document.exitFullscreen()
    const isInside = own.contains(document.activeElement)
    closeOff()
    if (!isInside) moveFocus(own)
  })
  return () => {
    const { activeElement: now, body } = document
    const isFree = !now || now === body || own?.contains(now)
    if (!isFree) return
    if (before?.isConnected) before.focus({ preventScroll: true })
    // Its screen has gone with it, and the next one only takes a focus that is free.
    else (now as HTMLElement | null)?.blur()
  }
}
