import { type ShallowRef, onBeforeUnmount } from 'vue'
import { type RouteLocationNormalized, onBeforeRouteLeave, onBeforeRouteUpdate } from 'vue-router'
import { sendKept } from '@/commons/keeping/outbox'
import { messageBox } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import type { Attempt } from '@/store/activity/answers/attempt'
import { store } from '@/store/store'
import { useLeaveQuestion } from '@/components/view/useLeaveQuestion'
import { finishWriting } from './finishWriting'

/** Asks before a running paper is left, and sends what waits whenever it may be the last chance. */
export function useLeaving(attempt: ShallowRef<Attempt | undefined>): void {
  const state = () => attempt.value?.handInState ?? 'over'

  const isDue = () => state() !== 'over' && store.state.login.isLogin
  const question = useLeaveQuestion(isDue, ask)
  // A link may lead to another paper, which is the same route.
  onBeforeRouteLeave(mayLeave)
  onBeforeRouteUpdate(mayLeave)

  function mayLeave(to: RouteLocationNormalized): boolean {
    finishWriting()
    return question(to)
  }

  async function ask(): Promise<boolean> {
    const { exam, paper } = texts.activityStrings
    const answer = await messageBox({
      title: exam.point,
      message: state() === 'open' ? exam.isLeave : paper.leaveUnsent,
      confirm: exam.yesBtn,
      cancel: exam.cancel,
    })
    return answer === 'confirm'
  }

  function pause(): void {
    finishWriting()
    sendKept()
  }
  const sendWhenHidden = () => document.visibilityState === 'hidden' && pause()

  document.addEventListener('visibilitychange', sendWhenHidden)
  document.addEventListener('pause', pause)
  // The failure shows that answers wait.
  window.addEventListener('offline', sendKept)
  onBeforeUnmount(() => {
    document.removeEventListener('visibilitychange', sendWhenHidden)
    document.removeEventListener('pause', pause)
    window.removeEventListener('offline', sendKept)
  })
}
