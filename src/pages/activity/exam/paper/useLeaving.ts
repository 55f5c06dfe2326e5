import { type ShallowRef, onBeforeUnmount, watch } from 'vue'
import { type RouteLocationNormalized, onBeforeRouteLeave, onBeforeRouteUpdate } from 'vue-router'
import { messageBox } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import type { OpenAttempt } from '@/store/activity/answers/attempt'
import { store } from '@/store/store'
import { useLeaveQuestion } from '../../components/useLeaveQuestion'
import { finishWriting } from './finishWriting'

/** Asks before a running paper is left, and sends what waits whenever it may be the last chance. */
export function useLeaving(attempt: ShallowRef<OpenAttempt | undefined>): void {
  const state = () => attempt.value?.handInState.value ?? 'over'

  const question = useLeaveQuestion(ask)
  // A link may lead to another paper, which is the same route.
  onBeforeRouteLeave(mayLeave)
  onBeforeRouteUpdate(mayLeave)

  function mayLeave(to: RouteLocationNormalized): boolean {
    finishWriting()
    return state() === 'over' || !store.state.login.isLogin || question(to)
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

  const send = () => void attempt.value?.save()
  function pause(): void {
    finishWriting()
    send()
  }
  const sendWhenHidden = () => document.visibilityState === 'hidden' && pause()
  const retry = () => attempt.value?.retry()

  document.addEventListener('visibilitychange', sendWhenHidden)
  document.addEventListener('pause', pause)
  window.addEventListener('online', retry)
  // The failure shows that answers wait.
  window.addEventListener('offline', send)
  watch(() => rootVm.isConnectNetwork, retry)
  onBeforeUnmount(() => {
    document.removeEventListener('visibilitychange', sendWhenHidden)
    document.removeEventListener('pause', pause)
    window.removeEventListener('online', retry)
    window.removeEventListener('offline', send)
    attempt.value?.leave({ sends: store.state.login.isLogin })
  })
}
