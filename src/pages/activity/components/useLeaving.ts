import type { Ref } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'

/** "Back" closes the open answer sheet first. A session that ends asks nobody. */
export function useLeaving(
  popupVisible: Ref<boolean>,
  mayLeave: () => boolean | Promise<boolean> = () => true,
): void {
  onBeforeRouteLeave((to) => {
    if (to.name === 'login') return true
    if (!popupVisible.value) return mayLeave()
    popupVisible.value = false
    return false
  })
}
