import type { Router } from 'vue-router'
import { rootVm } from '../session/setVm'

/** Of the browser; older ones have none. */
interface Navigation {
  canGoBack: boolean
  back(): { committed: Promise<unknown>; finished: Promise<unknown> }
}

const MOST_STEPS = 50

/** Back to the screen before, over all the pages that were opened within a frame of this one. */
export function stepBack(router: Router): void {
  const { navigation } = window as { navigation?: Navigation }
  if (navigation?.canGoBack) {
    const { committed, finished } = navigation.back()
    // A screen may refuse to be left.
    for (const step of [committed, finished]) step.catch(() => {})
    return
  }
  if (document.querySelector('iframe')) stepwise(MOST_STEPS)
  else router.back()
}

/** A step within a frame tells the page nothing. */
function stepwise(left: number): void {
  const next = left > 1 ? setTimeout(stepwise, 200, left - 1) : undefined
  window.addEventListener('popstate', () => clearTimeout(next), { once: true })
  window.history.back()
}

/** To where the member came from, or home from a screen that opened first. */
export function leaveScreen(router: Router = rootVm.$router): void {
  if (router.options.history.state.back) stepBack(router)
  else void router.replace('/home')
}
