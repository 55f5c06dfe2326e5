import { onBeforeUnmount, ref, watch } from 'vue'
import { texts } from '@/i18n'
import type { ExamPaperReply } from '@/store/activity/examTypes'
import type { Id } from '@/store/records'
import { store } from '@/store/store'

/**
 * Counts how often the learner leaves the app where the exam limits it. `isOpen`: the paper is still answered
 * here, and not on another device.
 */
export function useSwitchLimit(
  examId: Id,
  isOpen: () => boolean,
  onFull: () => void,
  tell: (text: string, figure: number) => void,
) {
  /** Unknown where only the server counts. */
  let left: number | null | undefined
  let isAway = false

  const leave = () => (isAway = true)
  function comeBack(): void {
    // Both the device and the page tell of one return.
    if (!isAway) return
    isAway = false
    if (!isOpen()) return
    store.dispatch('setSwitchScreen', { examId }).catch(() => {})
    if (left == null) return
    if (left === 0) return onFull()
    left -= 1
    tell(texts.activityStrings.exam.examAllowSwitchTimes, left)
  }

  const counts = ref(false)
  let light: Promise<WakeLockSentinel | undefined> | undefined
  /** A browser lets the phone go dark while somebody reads, and that is leaving. It may refuse to keep it lit. */
  function keepLit(isNeeded: boolean): void {
    void light?.then((held) => held?.release())
    light = isNeeded ? navigator.wakeLock?.request('screen').catch(() => undefined) : undefined
  }
  const isLimited = () => counts.value && isOpen()
  watch(isLimited, keepLit, { flush: 'sync' })
  /** WebKit only grants it right after a tap, and the paper may have come long after the one that opened it. */
  const askAgain = async () => (await light) ?? keepLit(isLimited())

  function change(): void {
    if (document.visibilityState === 'hidden') return void leave()
    comeBack()
    // It has let go by itself.
    keepLit(isLimited())
  }

  function stop(): void {
    counts.value = false
    document.removeEventListener('click', askAgain)
    document.removeEventListener('visibilitychange', change)
    document.removeEventListener('pause', leave)
    document.removeEventListener('resume', comeBack)
  }
  onBeforeUnmount(stop)

  return function start({ isAllowSwitch, allowSwitchTimes }: ExamPaperReply): void {
    if (isAllowSwitch !== 1) return
    left = allowSwitchTimes
    counts.value = true
    document.addEventListener('click', askAgain)
    document.addEventListener('visibilitychange', change)
    document.addEventListener('pause', leave)
    document.addEventListener('resume', comeBack)
  }
}
