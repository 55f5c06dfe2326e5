import type { NavigationGuardReturn, RouteLocationNormalized } from 'vue-router'
import { closeMessageBox } from '../commons/screen/feedback'
import { qrScanAddress } from '../commons/links/qrScanAddress'
import { rootVm } from '../commons/session/setVm'
import { rememberTarget } from '../commons/session/startTarget'
import { store } from '../store/store'

const OPEN_PATHS = new Set([
  '/login',
  '/home',
  '/wechatLogin',
  '/resetPass',
  '/recognition',
  '/recognitionLogin',
  '/home/profile',
  '/business-home',
])
/** Live sessions, which guests may watch as well. */
export const OPEN_NAMES = new Set(['activity-gensee-share', 'activity-genseeQN'])

/** Runs before every navigation; each redirect passes here again. */
export function guard(
  to: RouteLocationNormalized,
  from?: RouteLocationNormalized,
): NavigationGuardReturn {
  const scanned = qrScanAddress(window.location)
  if (scanned) {
    window.location.replace(scanned)
    return false
  }
  if (!sessionStorage.getItem('prestart') && to.path !== '/prestart') {
    sessionStorage.setItem('prestart', 'true')
    rememberTarget(to.fullPath)
    return { path: '/prestart', replace: true }
  }
  if (!store.state.login.isLogin && !isOpen(to)) {
    store.commit('CHANGE_AFTER_ROUTER_PATH', to.matched.length ? to.fullPath : '')
    // An address that stands there already gives way. Home stays beneath, though its tabs replace each other.
    const isThere = rootVm.$router?.options.history.location === to.fullPath
    const isTab = from?.matched[0]?.name === 'home'
    return { path: '/login', ...((isThere || isTab) && { replace: isThere }) }
  }
  if (!to.matched.length) {
    console.warn('No screen stands at', to.path)
    return { path: '/home', replace: true }
  }
  return true
}

/**
 * Whether a visitor may see it. The last record decides: `meta` of the route itself inherits from the
 * frame around it.
 */
export function isOpen({
  name,
  matched,
}: Pick<RouteLocationNormalized, 'name' | 'matched'>): boolean {
  const screen = matched.at(-1)
  // The path as the screen has it: an address may end with a slash, or have capitals.
  if (OPEN_PATHS.has(screen?.path ?? '') || OPEN_NAMES.has(String(name))) return true
  return screen?.meta.auth === false
}

/** Of the screen that has been left. Whoever waits for one may go back next, which must not stop the way to another. */
export function closeBoxes(): void {
  document.getElementById('eRecBox')?.remove()
  closeMessageBox()
  store.commit('SET_EXAMPWD_POPUP_VISIBLE', false)
}
