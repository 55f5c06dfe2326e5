import { onBeforeUnmount, ref } from 'vue'
import { useLitPage } from '@/components/view/useLitPage'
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
  // A browser lets the phone go dark while somebody reads, and that is leaving.
  useLitPage(() => counts.value && isOpen())

  const change = () => void (document.visibilityState === 'hidden' ? leave() : comeBack())

  function stop(): void {
    counts.value = false
    document.removeEventListener('visibilitychange', change)
    document.removeEventListener('pause', leave)
    document.removeEventListener('resume', comeBack)
  }
  onBeforeUnmount(stop)

  return function start({ isAllowSwitch, allowSwitchTimes }: ExamPaperReply): void {
    if (isAllowSwitch !== 1) return
    left = allowSwitchTimes
    counts.value = true
    document.addEventListener('visibilitychange', change)
    document.addEventListener('pause', leave)
    document.addEventListener('resume', comeBack)
  }
}
