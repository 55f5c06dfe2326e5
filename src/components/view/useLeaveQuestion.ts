import { onBeforeUnmount } from 'vue'
import { type RouteLocationNormalized, useRouter } from 'vue-router'
import { closeMessageBox } from '@/commons/screen/feedback'
import { leaveQuestion, renewEntry } from '@/commons/screen/layerEntry'
import { backClosesLayer, isStepBack } from '@/commons/screen/layers'
import { leaveScreen } from '@/commons/screen/stepBack'

/** A guard that asks before a screen is left, while `isDue`: refused at once, it leads on after a yes. */
export function useLeaveQuestion(
  isDue: () => boolean,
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

  // Browsers pass over what is added to the history before any tap.
  const beginAsking = () => (leaveQuestion.value = { isDue, ask: () => leaveScreen(router) })
  document.addEventListener('click', beginAsking, { once: true })
  onBeforeUnmount(() => {
    document.removeEventListener('click', beginAsking)
    leaveQuestion.value = undefined
  })

  return (to) => {
    if (isSure || !isDue()) return true
    if (backClosesLayer()) return false
    // A guard that waits for the answer would let the next Back leave from the screen before this one.
    const hasGone = router.options.history.location === to.fullPath
    // Home with the screen beneath it would lead into it again.
    const go = () => void (to.path === '/home' ? router.replace(to) : router.push(to))
    const leave = hasGone && isStepBack() ? router.back : go
    const wasAsking = isAsking
    isAsking = true
    if (wasAsking) closeMessageBox()
    else if (!hasGone) void decide(leave)
    // The router takes the step back in history, and that would close a box.
    else
      window.addEventListener('popstate', () => (renewEntry(), void decide(leave)), { once: true })
    return false
  }
}
