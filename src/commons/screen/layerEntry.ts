import { nextTick, shallowRef, watch } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'
import { topLayer } from './layers'

/*
 * No guard runs when Back leads out of the page. So while something lies over the screen that opened
 * first, or that screen asks before it is left, the history has one more entry for it, with the same
 * position: Back takes it away, and with it what lies on top. However the layer closes, its entry goes
 * too, or Back would be needed twice.
 */

/** What the screen in front asks before it is left: Back must not pass that by either. */
export const leaveQuestion = shallowRef<{ isDue(): boolean; ask(): void }>()

/** The page stands on that entry. After a reload it still does. */
let isOnEntry = Boolean(window.history.state?.isLayer)
let isLeaving = false
/** A step back that seemed swallowed may still arrive: it is no Back of the member's. */
let isOverdue = false
let timer: ReturnType<typeof setTimeout> | undefined
/** Called once the entry has gone. */
let gone = () => {}

/** How many steps an address that was typed is away from the screen before. */
export const stepsToTyped = (): number => (isOnEntry ? 2 : 1)

function leave(): void {
  isLeaving = true
  // A page in a frame can swallow the step, and nobody may wait for it for ever.
  timer = setTimeout(() => {
    window.history.replaceState({ ...window.history.state, isLayer: undefined }, '')
    end()
    isOverdue = true
  }, 1000)
  window.history.back()
}

function end(): void {
  clearTimeout(timer)
  isOnEntry = isLeaving = isOverdue = false
  gone()
}

/** Call this before the router's history is created, which would take a step off the entry for its own. */
export function followLayerEntry(router: () => Router): void {
  window.addEventListener('popstate', (event) => {
    // Forward leads to an entry whose layer has gone, and so does Back from an address that was typed.
    if (event.state?.isLayer) {
      event.stopImmediatePropagation()
      isOnEntry = true
      return leave()
    }
    if (!isOnEntry && !isOverdue) return
    const isByMember = !isLeaving && !isOverdue
    end()
    if (event.state?.position !== router().options.history.state.position) return
    event.stopImmediatePropagation()
    const top = topLayer()
    if (isByMember && top) top.close()
    else if (isByMember) leaveQuestion.value?.ask()
    matchEntry(router())
  })
}

const isAwaited = () => Boolean(topLayer() || leaveQuestion.value?.isDue())

/** Where the router is about to lead: it writes in the history, and must find its own entry there. */
let coming: RouteLocationNormalized | undefined

function matchEntry(router: Router): void {
  const isNeeded = isAwaited() && !coming && !router.options.history.state.back
  if (isLeaving || isNeeded === isOnEntry) return
  if (!isNeeded) return leave()
  window.history.pushState({ ...window.history.state, isLayer: true }, '')
  isOnEntry = true
  isOverdue = false
}

let renew = () => {}
/** For a step that was refused: the history is back on the screen in front, and the entry has gone. */
export const renewEntry = (): void => renew()

export function keepLayerEntry(router: Router): void {
  renew = () => matchEntry(router)
  watch(isAwaited, () => matchEntry(router), { flush: 'sync' })
  router.beforeResolve((to) => {
    coming = to
    matchEntry(router)
    return isOnEntry ? new Promise<void>((resolve) => (gone = resolve)) : undefined
  })
  const arrived = (to: RouteLocationNormalized) => {
    if (to !== coming) return
    coming = undefined
    // By then the layers of a screen put aside have gone, and those of the new one are there.
    void nextTick(() => matchEntry(router))
  }
  router.afterEach(arrived)
  router.onError((_error, to) => arrived(to))
}
