import type { Ref } from 'vue'
import { type RouteLocationNormalized, onBeforeRouteLeave, onBeforeRouteUpdate } from 'vue-router'

/** "Back" closes the open answer sheet first. A session that ends asks nobody. */
export function useLeaving(
  popupVisible: Ref<boolean>,
  mayLeave: () => boolean | Promise<boolean> = () => true,
): void {
  // A link may lead to another paper, which is the same route.
  onBeforeRouteLeave(leave)
  onBeforeRouteUpdate(leave)

  function leave(to: RouteLocationNormalized): boolean | Promise<boolean> {
    if (to.name === 'login') return true
    if (!popupVisible.value) return mayLeave()
    popupVisible.value = false
    return false
  }
}
