import type { Router } from 'vue-router'
import { stepsToTyped } from '../commons/screen/layerEntry'

/** What the router writes into the history for a step that it makes itself. */
export const stepTo = (current: string, { options: { history } }: Router) => ({
  back: history.location,
  current,
  forward: null,
  replaced: false,
  position: Number(history.state.position) + stepsToTyped(),
  scroll: null,
})

/**
 * An address that was typed makes a step in the history to which the router gives the number of the one
 * before: the way back from it would look like none, and close nothing. It gets a number of its own. Call
 * this before the router's history is created, which would hear of the step first.
 */
export function numberTypedAddresses(router: () => Router): void {
  window.addEventListener('popstate', (event) => {
    if (event.state) return
    const { history } = router().options
    event.stopImmediatePropagation()
    const current = window.location.hash.slice(1) || '/'
    // A link to the same place makes no step.
    if (current === history.location) return window.history.replaceState(history.state, '')
    const state = stepTo(current, router())
    window.history.replaceState(state, '')
    window.dispatchEvent(new PopStateEvent('popstate', { state }))
  })
}
