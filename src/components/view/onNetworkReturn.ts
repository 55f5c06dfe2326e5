import { onBeforeUnmount, watch } from 'vue'
import { rootVm } from '@/commons/session/setVm'

/** The shell tells of its network by itself, browsers by an event. */
export function onNetworkReturn(goOn: () => void): void {
  watch(
    () => rootVm.isConnectNetwork,
    (isBack) => isBack && goOn(),
  )
  window.addEventListener('online', goOn)
  onBeforeUnmount(() => window.removeEventListener('online', goOn))
}
