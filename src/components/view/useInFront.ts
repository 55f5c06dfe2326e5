import {
  type Ref,
  getCurrentInstance,
  onActivated,
  onDeactivated,
  onUnmounted,
  ref,
  watch,
} from 'vue'

/** The component comes late, into a screen that has been put aside: nothing will tell it so. */
function isPutAside(): boolean {
  let one = getCurrentInstance()
  while (one && !one.isDeactivated) one = one.parent
  return Boolean(one)
}

/** Whether the screen that the component is part of is in front: not while it is put aside, nor once it has gone. */
export function useInFront(): Readonly<Ref<boolean>> {
  const isInFront = ref(!isPutAside())
  onActivated(() => (isInFront.value = true))
  onDeactivated(() => (isInFront.value = false))
  onUnmounted(() => (isInFront.value = false))
  return isInFront
}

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
