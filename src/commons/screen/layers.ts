import { shallowReactive } from 'vue'
import type { Router } from 'vue-router'
import { moveFocus } from './moveFocus'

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
    (stop) => stop.tabIndex >= 0 && !stop.matches(':disabled') && stop.getClientRects().length,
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
    giveBack()
  }
}

const dialogs = () =>
  [...document.querySelectorAll<HTMLElement>('[role="dialog"], [role="alertdialog"]')].filter(
    (dialog) => dialog.getClientRects().length,
  )

function takeFocus(layer: Layer): () => void {
  const before = document.activeElement
  const older = new Set(dialogs())
  let own: HTMLElement | undefined
  requestAnimationFrame(() => {
    if (topLayer() !== layer) return
    own = dialogs().find((dialog) => !older.has(dialog))
    if (own) boxes.set(layer, own)
    // What the browser shows in full screen lies over everything else.
    const { fullscreenElement: full } = document
    if (own && full && !full.contains(own)) void document.exitFullscreen()
    if (!own || own.contains(document.activeElement)) return
    moveFocus(own)
  })
  return () => {
    const { activeElement: now, body } = document
    const isFree = !now || now === body || own?.contains(now)
    if (isFree && before instanceof HTMLElement && before !== body && before.isConnected) {
      before.focus({ preventScroll: true })
    }
  }
}
