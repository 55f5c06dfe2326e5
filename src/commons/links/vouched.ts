import type { RouteLocationRaw } from 'vue-router'
import { sameId } from '@/store/records'
import { rootVm } from '../session/setVm'

/**
 * Some routes carry the address of a page to frame, and any link may name such a route. Whoever opens it
 * for the organisation vouches for the address in the history, where no link can write.
 */
export const vouchFor = (address: string) => ({ vouchedAddress: address })

export const isVouched = (address: string): boolean =>
  rootVm.$router.options.history.state.vouchedAddress === address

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

/** Opens a location with a state, for a visitor once they have signed in. */
export async function openWithState(to: RouteLocationRaw): Promise<void> {
  const { $router, $store } = rootVm
  if (!$store.state.login.isLogin) waiting = { path: $router.resolve(to).fullPath, to }
  await $router.push(to)
}

/** From a screen whose session has ended to the sign-in, and back once the same member has signed in. */
export async function signInAgain(): Promise<void> {
  const { $router, $store, global } = rootVm
  const path = $router.currentRoute.value.fullPath
  waiting = { path, to: path, member: global.currentUser?.id }
  $store.commit('CHANGE_AFTER_ROUTER_PATH', path)
  await $router.replace('/login')
}

/**
 * The path that waited for the sign-in of `member`, with the state that belongs to it; nothing where it was
 * another member's. It is handed out once.
 */
export function takeWaiting(path = '', member?: string): RouteLocationRaw {
  const { to, member: own }: Waiting = waiting?.path === path ? waiting : { path, to: path }
  waiting = undefined
  return !own || sameId(own, member) ? to : ''
}
