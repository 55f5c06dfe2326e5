import { ref, watch } from 'vue'
import type { Router } from 'vue-router'
import { rootVm } from '../session/setVm'

/** Path of the screen in front. */
let inFront = ''
export const screenInFront = () => inFront

const position = () => Number(window.history.state?.position) || 0
/** Where the screen in front and the one before it stand in the history. */
let shownAt = position()
let cameFrom = shownAt
/** The paths of the screens up to the one in front, by their places in the history. A reload forgets them. */
export const pathsHere: string[] = []
let steps = 0
/** How often another screen has been opened, or another tab of the home frame. */
export const stepsTaken = () => steps

/** What `stepsTaken` was when the member last changed what any screen may show of them. */
let changedAt = -1
export const outdateKept = (): void => void (changedAt = steps)

/**
 * How the screen in front was reached. A tab takes another one's place, and so does a screen that was left before
 * a change of that kind.
 */
export type Way = 'anew' | 'tab' | 'back'
export function wayHere(leftAt: number): Way {
  if (shownAt > cameFrom) return 'anew'
  return shownAt < cameFrom && leftAt > changedAt ? 'back' : 'tab'
}

/** Grows when the screen in front may be out of date although nobody has left it. */
export const overtaken = ref(0)

/**
 * Grows when something has counted that was done on another screen than the one in front, which has asked
 * since, but too early: as after a step back, it asks for what that changes and for nothing else.
 */
export const countedBehind = ref(0)

const LONG = 60_000
/** So long after the member's return, in ms, a phone may notice that its network has gone meanwhile. */
const LATE = 10_000
let leftAt = 0
/** The end of the last long absence. */
let backAt = 0
/** The screen in front is still to ask anew. */
let isOwed = false
const leave = () => (leftAt ||= Date.now())
function comeBack(): void {
  // The clock may have been put back meanwhile.
  if (leftAt > 0 && Math.abs(Date.now() - leftAt) >= LONG) {
    isOwed = true
    backAt = Date.now()
  }
  leftAt = 0
  catchUp()
}
function catchUp(): void {
  if (!navigator.onLine || !rootVm.isConnectNetwork) {
    // It has asked in vain.
    isOwed ||= Date.now() - backAt < LATE
  } else if (isOwed) {
    isOwed = false
    overtaken.value++
  }
}

export function followVisits(router: Router): void {
  router.afterEach((to, _from, failure) => {
    if (failure) return
    steps++
    inFront = to.path
    cameFrom = shownAt
    shownAt = position()
    pathsHere.length = shownAt
    pathsHere.push(inFront)
  })
  // Shells tell of it in words of their own, and browsers in theirs.
  document.addEventListener('pause', leave)
  document.addEventListener('resume', comeBack)
  document.addEventListener('visibilitychange', () => (document.hidden ? leave() : comeBack()))
  window.addEventListener('online', catchUp)
  window.addEventListener('offline', catchUp)
  watch(() => rootVm.isConnectNetwork, catchUp)
}
