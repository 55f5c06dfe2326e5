import type { Router } from 'vue-router'
import { toast } from '../commons/screen/feedback'
import { texts } from '../i18n'

const KEY = 'freshPageFor'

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

/**
 * Browsers remember a script that didn't arrive, and a new version of the client takes the scripts of
 * the old one away. Either way only a fresh page can open the screen; without a network there is none.
 */
export function refreshForScreens(router: Router): void {
  router.afterEach((_to, _from, failure) => {
    if (!failure) sessionStorage.removeItem(KEY)
  })
  router.onError(async (_error, { fullPath }, from) => {
    const isNew = sessionStorage.getItem(KEY) !== fullPath
    const isInReach = isNew && (await isPageInReach())
    // Whoever has gone on to another screen meanwhile stays there.
    if (router.currentRoute.value !== from) return
    if (isInReach) {
      sessionStorage.setItem(KEY, fullPath)
      window.location.hash = fullPath
      window.location.reload()
      return
    }
    toast(texts.commonsStrings.wifiSlowSpeed).catch(() => {})
  })
}

async function isPageInReach(): Promise<boolean> {
  try {
    return (await fetch(window.location.href, { cache: 'no-store' })).ok
  } catch {
    return false
  }
}
