import { onActivated, onDeactivated, watch } from 'vue'
import { store } from '@/store/store'

/** Called when someone signs in or out while the screen is shown. */
export function onSessionChange(changed: () => unknown): void {
  let isShown = false
  onActivated(() => (isShown = true))
  onDeactivated(() => (isShown = false))
  watch(
    () => store.state.login.authorization,
    () => isShown && changed(),
  )
}
