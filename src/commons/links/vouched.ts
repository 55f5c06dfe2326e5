import type { RouteLocationRaw } from 'vue-router'
import { rootVm } from '../session/setVm'

/**
 * Some routes carry the address of a page to frame, and any link may name such a route. Whoever opens it
 * for the organisation vouches for the address in the history, where no link can write.
 */
export const vouchFor = (address: string) => ({ vouchedAddress: address })

export const isVouched = (address: string): boolean =>
  rootVm.$router.options.history.state.vouchedAddress === address

/** What a visitor was on the way to. The sign-in keeps the path alone, without the history's state. */
let waiting: { path: string; to: RouteLocationRaw } | undefined

/** Opens a location with a state, for a visitor once they have signed in. */
export async function openWithState(to: RouteLocationRaw): Promise<void> {
  const { $router, $store } = rootVm
  if (!$store.state.login.isLogin) waiting = { path: $router.resolve(to).fullPath, to }
  await $router.push(to)
}

/** The path that waited for a sign-in, with the state that belongs to it. It is handed out once. */
export function takeWaiting(path = ''): RouteLocationRaw {
  const to = waiting?.path === path ? waiting.to : path
  waiting = undefined
  return to
}
