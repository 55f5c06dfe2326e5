import { onActivated, onBeforeUnmount, onDeactivated } from 'vue'
import { useRouter } from 'vue-router'
import { leaveScreen } from '@/commons/screen/stepBack'

/**
 * Leaves the screen: to where the member came from, or home from a screen that opened first. Does
 * nothing once the screen is gone: an answer that comes late must not take the member from the next one.
 */
export function useGoBack(): () => void {
  const router = useRouter()
  let isHere = true
  onActivated(() => (isHere = true))
  onDeactivated(() => (isHere = false))
  onBeforeUnmount(() => (isHere = false))
  return () => {
    if (isHere) leaveScreen(router)
  }
}
