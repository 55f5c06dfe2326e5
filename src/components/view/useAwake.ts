import { onBeforeUnmount, watch } from 'vue'
import { controlDeviceAwake } from '@/commons/device/instanceManager'
import { useInFront } from './useInFront'

let open = 0

/** Keeps the phone's screen on while this is in front, and wanted: members watch and read without a touch. */
export function useAwake(isWanted: () => boolean = () => true): void {
  const isInFront = useInFront()
  let isHeld = false
  function hold(isHolding: boolean): void {
    if (isHolding === isHeld) return
    isHeld = isHolding
    open += isHolding ? 1 : -1
    if (open === Number(isHolding)) controlDeviceAwake(isHolding)
  }
  watch(() => isInFront.value && isWanted(), hold, { immediate: true, flush: 'sync' })
  onBeforeUnmount(() => hold(false))
}
