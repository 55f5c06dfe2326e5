import { type ShallowRef, shallowRef, watch } from 'vue'
import { type RouteLocationNormalizedLoaded, useRouter } from 'vue-router'
import { screenKey } from './screenKey'

/**
 * The route that the screen was opened by. It changes when the screen is opened again, kept alive or
 * with another query, and not when another screen takes its place.
 */
export function useOwnRoute(): Readonly<ShallowRef<RouteLocationNormalizedLoaded>> {
  const { currentRoute } = useRouter()
  const own = shallowRef(currentRoute.value)
  watch(currentRoute, (now) => {
    const isOwn = now.name === own.value.name && screenKey(now) === screenKey(own.value)
    if (isOwn) own.value = now
  })
  return own
}
