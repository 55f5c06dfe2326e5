import { type Ref, nextTick, onActivated, onBeforeUnmount, watch } from 'vue'
import { testCache } from '@/commons/screen/offlineGuard'
import { rootVm } from '@/commons/session/setVm'

/** Without a network the home page and the profile lead nowhere but to the downloads. */
export function useOfflineGuard(screen: Ref<unknown>): void {
  let isGuarded = false

  async function guard() {
    if (rootVm.isConnectNetwork && !isGuarded) return
    testCache(true)
    await nextTick()
    isGuarded = !rootVm.isConnectNetwork
    if (isGuarded) testCache(false)
  }
  watch([() => rootVm.isConnectNetwork, screen], guard)
  onActivated(guard)
  onBeforeUnmount(() => {
    if (isGuarded) testCache(true)
  })
}
