import { onActivated, onBeforeUnmount, onDeactivated, onMounted } from 'vue'
import { controlDeviceAwake } from '@/commons/device/instanceManager'

let open = 0

/** Keeps the phone's screen on while this is in front: members watch and read without a touch. */
export function useAwake(): void {
  let isHeld = false
  function hold() {
    if (!isHeld && ++open === 1) controlDeviceAwake(true)
    isHeld = true
  }
  function release() {
    if (isHeld && --open === 0) controlDeviceAwake(false)
    isHeld = false
  }
  onMounted(hold)
  onActivated(hold)
  onDeactivated(release)
  onBeforeUnmount(release)
}
