import { type RouteLocationNormalized, onBeforeRouteLeave, onBeforeRouteUpdate } from 'vue-router'
import { backClosesLayer } from '@/commons/screen/layers'
import { useLeaveQuestion } from '@/components/view/useLeaveQuestion'

interface Leaving {
  isAsked?: () => boolean
  ask?: () => Promise<boolean>
  /** The member leaves for good. */
  left?: () => void
}

/** What to do before a paper or sheet is left. A session that ends asks nobody. */
export function useSheetLeaving({
  isAsked = () => false,
  ask = () => Promise.resolve(true),
  left,
}: Leaving): void {
  const question = useLeaveQuestion(isAsked, ask)
  // A link may lead to another paper, which is the same route.
  onBeforeRouteLeave(leave)
  onBeforeRouteUpdate(leave)

  function leave(to: RouteLocationNormalized): boolean {
    if (to.name === 'login') return true
    if (backClosesLayer()) return false
    if (!question(to)) return false
    left?.()
    return true
  }
}
