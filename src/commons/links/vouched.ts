import type { RouteLocationRaw } from 'vue-router'
import { sameId } from '@/store/records'
import { rootVm } from '../session/setVm'

/**
 * Some routes carry the address of a page to frame, and others begin something, such as an attempt at an exam.
 * Any link may name such a route. Whoever opens it for the organisation, or on the member's word, vouches for
 * the address or the object in the history, where no link can write.
 */
export const vouchFor = (what: string) => ({ vouchedFor: what })

export const isVouched = (what: string): boolean =>
  rootVm.$router.options.history.state.vouchedFor === what

interface Waiting {
  path: string
  to: RouteLocationRaw
  member?: string | undefined
}

/**
 * What a visitor was on the way to, or a member whose session ended there. The sign-in keeps the path alone,
 * without the history's state, and without whom it is for.
 */
let waiting: Waiting | undefined

const SOON = 300_000
/** Where the last sign-in led. */
let led = { path: '', at: 0 }

/** Opens a location with a state, for a visitor once they have signed in. */
export async function openWithState(to: RouteLocationRaw): Promise<void> {
  const { $router, $store } = rootVm
  if (!$store.state.login.isLogin) waiting = { path: $router.resolve(to).fullPath, to }
  await $router.push(to)
}

/** The screen whose session has ended, or `path`, opens once the same member has signed in. */
export function waitHere(path = rootVm.$router.currentRoute.value.fullPath): void {
  const { $store, global } = rootVm
  waiting = { path, to: path, member: global.currentUser?.id }
  $store.commit('CHANGE_AFTER_ROUTER_PATH', path)
}

/** Follows a link to `path`. If the member's session ends over it, that opens once they have signed in again. */
export async function throughSignIn(path: string, open: () => Promise<unknown>): Promise<void> {
  const isMember = () => rootVm.$store.state.login.isLogin
  const wasMember = isMember()
  await open()
  if (wasMember && !isMember()) waitHere(path)
}

/**
 * The path that waited for the sign-in of `member`, with the state that belongs to it; nothing where it was
 * another member's, or where the last sign-in led there, too, and the session has ended again since: a screen
 * that ends every session would keep the member from all others. It is handed out once.
 */
export function takeWaiting(path = '', member?: string): RouteLocationRaw {
  const { to, member: own }: Waiting = waiting?.path === path ? waiting : { path, to: path }
  waiting = undefined
  const isAgain = path !== '' && path === led.path && Date.now() - led.at < SOON
  if (path) led = { path: isAgain ? '' : path, at: Date.now() }
  return !isAgain && (!own || sameId(own, member)) ? to : ''
}
