import type { Router } from 'vue-router'

/** Resolves with the first screen that shows something; rejects when its script doesn't arrive. */
export function firstScreen(router: Router): Promise<void> {
  return new Promise((resolve, reject) => {
    const stopFailing = router.onError(reject)
    const stopWaiting = router.afterEach(({ path }, _from, failure) => {
      if (failure || path === '/prestart') return
      stopFailing()
      stopWaiting()
      resolve()
    })
  })
}

/** Until its first screen stands, the router doesn't hear that another address was opened. */
export function followAddress(router: Router): void {
  const follow = () => void router.replace(router.options.history.location)
  window.addEventListener('popstate', follow)
  const stop = () => window.removeEventListener('popstate', follow)
  router.isReady().then(stop, stop)
}
