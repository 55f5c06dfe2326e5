import { type Ref, nextTick, onActivated, onBeforeUnmount, watch } from 'vue'
import { useRouter } from 'vue-router'
import { allScreens } from '@/commons/links/allScreens'
import { testCache } from '@/commons/screen/offlineGuard'
import { rootVm } from '@/commons/session/setVm'
import { isBrowser } from '@/platform/env'
import { whenIdle } from '@/start/whenIdle'

/** Without a network the home page and the profile lead nowhere but to the downloads. */
export function useOfflineGuard(screen: Ref<unknown>): void {
  const router = useRouter()
  let isGuarded = false

  /** What a tap then needs: the words, and the screens on the way to the downloads. */
  async function prepare() {
    await Promise.all([import('vant/es/toast'), allScreens()])
    for (const path of ['/home/profile', '/profile/myDownload']) {
      const screen = router.resolve(path).matched.at(-1)?.components?.default
      if (typeof screen === 'function') await (screen as () => Promise<unknown>)()
    }
  }
  // Only shells have downloads, and tell of their network.
  if (!isBrowser) whenIdle(() => void prepare().catch(() => {}))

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
