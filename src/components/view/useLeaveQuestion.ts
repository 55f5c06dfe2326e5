import { type RouteLocationNormalized, useRouter } from 'vue-router'
import { closeMessageBox } from '@/commons/screen/feedback'
import { backClosesLayer, isStepBack } from '@/commons/screen/layers'

/** A guard that asks before a screen is left: refused at once, it leads on after a yes. */
export function useLeaveQuestion(
  ask: () => Promise<boolean>,
): (to: RouteLocationNormalized) => boolean {
  const router = useRouter()
  let isAsking = false
  let isSure = false

  async function decide(leave: () => void): Promise<void> {
    isSure = await ask()
    isAsking = false
    if (isSure) leave()
  }

  return (to) => {
    if (isSure) return true
    if (backClosesLayer()) return false
    // A guard that waits for the answer would let the next Back leave from the screen before this one.
    const hasGone = router.options.history.location === to.fullPath
    const leave = hasGone && isStepBack() ? router.back : () => void router.push(to)
    const wasAsking = isAsking
    isAsking = true
    if (wasAsking) closeMessageBox()
    else if (!hasGone) void decide(leave)
    // The router takes the step back in history, and that would close a box.
    else window.addEventListener('popstate', () => void decide(leave), { once: true })
    return false
  }
}
