import { watch } from 'vue'
import { useInFront } from './useInFront'

/**
 * What it returns waits until the screen is in front, and forever once that has gone: a player that began behind the
 * next screen would play on there, as nothing tells it to stop.
 */
export function useWayToFront(): () => Promise<void> {
  const isInFront = useInFront()
  return () =>
    new Promise((resolve) => {
      watch(isInFront, (isNow) => isNow && resolve(), { immediate: true })
    })
}
