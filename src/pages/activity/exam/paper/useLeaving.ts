import { type ShallowRef, onBeforeUnmount, watch } from 'vue'
import {
  type RouteLocationNormalized,
  onBeforeRouteLeave,
  onBeforeRouteUpdate,
  useRouter,
} from 'vue-router'
import { closeMessageBox, messageBox } from '@/commons/feedback'
import { rootVm } from '@/commons/setVm'
import { texts } from '@/i18n'
import type { OpenAttempt } from '@/store/activity/answers/attempt'
import { store } from '@/store/store'
import { finishWriting } from './finishWriting'

/** Asks before a running paper is left, and sends what waits whenever it may be the last chance. */
export function useLeaving(attempt: ShallowRef<OpenAttempt | undefined>): void {
  const router = useRouter()
  let isAsking = false
  let isSure = false

  const state = () => attempt.value?.handInState.value ?? 'over'

  // A link may lead to another paper, which is the same route.
  onBeforeRouteLeave(mayLeave)
  onBeforeRouteUpdate(mayLeave)

  function mayLeave(to: RouteLocationNormalized): boolean {
    finishWriting()
    if (isSure || state() === 'over' || !store.state.login.isLogin) return true
    // Refused at once, or the next Back would leave from the screen before this one.
    const isBack = router.options.history.location === to.fullPath
    const wasAsking = isAsking
    isAsking = true
    if (wasAsking) closeMessageBox()
    else if (!isBack) void ask(() => void router.push(to))
    // The router takes the step back in history, and that would close a box.
    else window.addEventListener('popstate', () => void ask(router.back), { once: true })
    return false
  }

  async function ask(leave: () => void): Promise<void> {
    const { exam, paper } = texts.activityStrings
    const answer = await messageBox({
      title: exam.point,
      message: state() === 'open' ? exam.isLeave : paper.leaveUnsent,
      confirm: exam.yesBtn,
      cancel: exam.cancel,
    })
    isAsking = false
    isSure = answer === 'confirm'
    if (isSure) leave()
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
