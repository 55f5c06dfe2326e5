import type { Router } from 'vue-router'
import { pause } from '../commons/keeping/pauses'
import { needsFreshPage } from '../commons/network/freshPage'
import { isSending } from '../commons/network/http'
import { messageBox, toast } from '../commons/screen/feedback'
import { texts } from '../i18n'
import { stepTo } from './typedAddress'

const KEY = 'freshPageFor'

/** So soon nothing has gone on that a fresh page would cut off. */
const SOON = 10_000

/**
 * Renews a page whose scripts will never arrive: see `needsFreshPage`. It does so by itself on the way to
 * another screen, which then opens, and where one has just opened. Later something may play or be half done:
 * there it asks.
 */
export function renewPage(router: Router): void {
  let isRenewing = false
  /** Where a step was to lead that has failed. */
  let target: string | undefined

  let isTouched = false
  let openedAt = performance.now()
  for (const touch of ['pointerdown', 'keydown'])
    window.addEventListener(touch, () => (isTouched = true), true)
  router.afterEach((_to, _from, failure) => {
    if (failure) return
    sessionStorage.removeItem(KEY)
    target = undefined
    isTouched = false
    openedAt = performance.now()
  })

  async function isAllowed(path: string): Promise<boolean> {
    // The fresh page may lack the same script. Where storage is forbidden, nobody could tell.
    const isNew = sessionStorage instanceof Storage && sessionStorage.getItem(KEY) !== path
    const isUntouched = !isTouched && performance.now() - openedAt < SOON
    if (isNew && (path === target || isUntouched)) return true
    // What asks arrives soon after the start: without it little can have been done.
    const box = await import('vant/es/dialog').catch(() => undefined)
    return box ? isAgreed() : isNew
  }

  async function renew(): Promise<void> {
    const from = router.currentRoute.value
    const path = target ?? from.fullPath
    if (!(await isAllowed(path))) return
    while (isSending()) await pause(200)
    // Whoever has gone on to another screen meanwhile stays there.
    if (router.currentRoute.value !== from) return
    sessionStorage.setItem(KEY, path)
    if (path !== from.fullPath) window.history.pushState(stepTo(path, router), '', `#${path}`)
    window.location.reload()
    // It goes on until the fresh one is there.
    await new Promise(() => {})
  }

  /** Resolves with whether it was that. */
  async function renewFor(error: Error): Promise<boolean> {
    if (!isRenewing && !(await needsFreshPage(error))) return false
    if (isRenewing) return true
    isRenewing = true
    void renew().finally(() => (isRenewing = false))
    return true
  }

  window.addEventListener('vite:preloadError', ({ payload }) => void renewFor(payload))
  router.onError(async (error: Error, { fullPath }, from) => {
    target = fullPath
    if (await renewFor(error)) return
    target = undefined
    if (router.currentRoute.value === from)
      toast(texts.commonsStrings.wifiSlowSpeed).catch(() => {})
  })
}

async function isAgreed(): Promise<boolean> {
  const { commonsStrings, componentsStrings } = texts
  const answer = await messageBox({
    message: commonsStrings.needsFreshPage,
    confirm: componentsStrings.componentsStatusComponentsLoadAgain,
    cancel: componentsStrings.componentsCancel,
  })
  return answer === 'confirm'
}
