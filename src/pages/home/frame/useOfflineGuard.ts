import { type Ref, nextTick, onBeforeUnmount, watch } from 'vue'
import { rootVm } from '@/commons/setVm'

/** Without a network the home page and the profile lead nowhere but to the downloads. */
export function useOfflineGuard(screen: Ref<unknown>): void {
  const guard = async () => {
    const { testCache } = await import('@/commons/offlineGuard')
    testCache(true)
    await nextTick()
    if (!rootVm.isConnectNetwork) testCache(false)
  }
  let isGuarded = false
  watch([() => rootVm.isConnectNetwork, screen], ([isConnected]) => {
    if (isConnected && !isGuarded) return
    isGuarded = !isConnected
    void guard()
  })
  onBeforeUnmount(() => {
    if (!rootVm.isConnectNetwork)
      void import('@/commons/offlineGuard').then((m) => m.testCache(true))
  })
}
