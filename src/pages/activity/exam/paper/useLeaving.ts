import { type ShallowRef, onBeforeUnmount, watch } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'
import { closeMessageBox, messageBox } from '@/commons/feedback'
import { rootVm } from '@/commons/setVm'
import { texts } from '@/i18n'
import type { OpenAttempt } from '@/store/activity/answers/attempt'
import { store } from '@/store/store'

/** Asks before a running paper is left, and sends what waits whenever it may be the last chance. */
export function useLeaving(attempt: ShallowRef<OpenAttempt | undefined>): void {
  let isAsking = false

  onBeforeRouteLeave(async () => {
    const state = attempt.value?.handInState.value ?? 'over'
    if (state === 'over' || !store.state.login.isLogin) return true
    // A second Back answers the question: no.
    if (isAsking) {
      closeMessageBox()
      return false
    }
    isAsking = true
    const { exam, paper } = texts.activityStrings
    const answer = await messageBox({
      title: exam.point,
      message: state === 'open' ? exam.isLeave : paper.leaveUnsent,
      confirm: exam.yesBtn,
      cancel: exam.cancel,
    })
    isAsking = false
    return answer === 'confirm'
  })

  const send = () => void attempt.value?.save()
  const sendWhenHidden = () => document.visibilityState === 'hidden' && send()
  const retry = () => attempt.value?.retry()

  document.addEventListener('visibilitychange', sendWhenHidden)
  document.addEventListener('pause', send)
  window.addEventListener('online', retry)
  watch(() => rootVm.isConnectNetwork, retry)
  onBeforeUnmount(() => {
    document.removeEventListener('visibilitychange', sendWhenHidden)
    document.removeEventListener('pause', send)
    window.removeEventListener('online', retry)
    if (store.state.login.isLogin) attempt.value?.leave()
  })
}
