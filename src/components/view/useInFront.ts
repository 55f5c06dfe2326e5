import { type Ref, getCurrentInstance, onActivated, onDeactivated, onUnmounted, ref } from 'vue'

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
