import { type ShallowRef, shallowRef, watch } from 'vue'
import { type RouteLocationNormalizedLoaded, useRouter } from 'vue-router'

/**
 * The route that the screen was opened by. It changes when the screen is opened again, kept alive or
 * with other parameters, and not when another screen takes its place.
 */
export function useOwnRoute(): Readonly<ShallowRef<RouteLocationNormalizedLoaded>> {
  const { currentRoute } = useRouter()
  const own = shallowRef(currentRoute.value)
  watch(currentRoute, (now) => {
    if (now.name === own.value.name) own.value = now
  })
  return own
}
