import { type ShallowRef, shallowRef, watch } from 'vue'
import { type RouteLocationNormalizedLoaded, useRouter } from 'vue-router'
import { screenKey } from './screenKey'

/** For a frame with screens of its own: the route shown within it, whatever else covers the frame. */
export function useFrameRoute(): Readonly<ShallowRef<RouteLocationNormalizedLoaded>> {
  const { currentRoute } = useRouter()
  const inner = shallowRef(currentRoute.value)
  watch(currentRoute, (now) => {
    const isWithin = now.matched[0]?.name === inner.value.matched[0]?.name
    if (isWithin && screenKey(now) === screenKey(inner.value)) inner.value = now
  })
  return inner
}
