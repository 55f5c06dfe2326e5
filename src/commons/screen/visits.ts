import { ref } from 'vue'
import type { Router } from 'vue-router'
import { rootVm } from '../session/setVm'

const position = () => Number(window.history.state?.position) || 0
/** Where the screen in front and the one before it stand in the history. */
let shownAt = position()
let cameFrom = shownAt
let steps = 0
/** How often another screen has been opened, or another tab of the home frame. */
export const stepsTaken = () => steps

/** How the screen in front was reached. A tab takes another one's place. */
export type Way = 'anew' | 'tab' | 'back'
export function wayHere(): Way {
  if (shownAt > cameFrom) return 'anew'
  return shownAt < cameFrom ? 'back' : 'tab'
}

/** Grows when the screen in front may be out of date although nobody has left it. */
export const overtaken = ref(0)

const LONG = 60_000
let leftAt = 0
const leave = () => (leftAt ||= Date.now())
function comeBack(): void {
  const wasLong = leftAt > 0 && Date.now() - leftAt >= LONG
  leftAt = 0
  if (wasLong && rootVm.isConnectNetwork) overtaken.value++
}

export function followVisits(router: Router): void {
  router.afterEach((_to, _from, failure) => {
    if (failure) return
    steps++
    cameFrom = shownAt
    shownAt = position()
  })
  // Shells tell of it in words of their own, and browsers in theirs.
  document.addEventListener('pause', leave)
  document.addEventListener('resume', comeBack)
  document.addEventListener('visibilitychange', () => (document.hidden ? leave() : comeBack()))
}
