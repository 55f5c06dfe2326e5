import { nextTick } from 'vue'
import type { Router } from 'vue-router'
import { resetStore } from '../store/sys/resetStore'
import type { AppStore } from '../store/types'
import { isOpen } from './guard'

/**
 * Once a session is over, whoever holds the phone next sees nothing of the member: the store starts over.
 * A screen that only members see keeps its state until it has gone, for what it still has to put away.
 */
export function followSignOut(store: AppStore, router: Router): void {
  let isLeft = false

  function forget(): void {
    if (isLeft && !store.state.login.isLogin) resetStore(store)
    isLeft = false
  }

  store.subscribe(({ type }) => {
    if (type !== 'USER_SIGNOUT') return
    isLeft = true
    if (isOpen(router.currentRoute.value)) forget()
  })
  router.afterEach(async (_to, _from, failure) => {
    if (failure || !isLeft) return
    await nextTick()
    forget()
  })
}
