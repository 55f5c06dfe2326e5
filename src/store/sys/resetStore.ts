import { deleteStyle } from '@/commons/screen/dynamicCssFile'
import type { AppStore } from '../types'

/** Every module starts over, so none of them has to know its own share of this. */
export function resetStore({ state, commit }: Pick<AppStore, 'state' | 'commit'>): void {
  // These two wait for whoever signs in.
  const { afterRouterPath } = state.login
  const { pushCacheMsg } = state.home
  commit('REPLACE_STATE')
  // The sign-in belongs to no company, and the next member perhaps to another.
  deleteStyle()
  commit('CHANGE_AFTER_ROUTER_PATH', afterRouterPath)
  commit('PUSH_CACAHE_MSG', pushCacheMsg)
}
