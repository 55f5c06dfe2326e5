import { onUnmounted, ref, shallowRef, watch } from 'vue'
import type { ClassSignItem } from '@/store/profile/trainTypes'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import { reportCode, signCode } from './codes'

/** So long the back end has to say its time before a class that waits gets a code by the phone's. */
const PATIENCE = 2000
/** Well before the code on the screen expires. */
const RENEWAL = 30_000

/** The code of a sign-in or of the report-in, always fresh while it is shown. */
export function useAttendanceCode(classId: Id) {
  const popupCode = ref(false)
  const popupItem = shallowRef<ClassSignItem | 'report'>('report')
  const value = ref('')
  /** By the clock of a phone that is slow, every code would be an old one. */
  let clockError: number | undefined
  let timer = 0

  function updateCode(): void {
    if (clockError === undefined) return
    const now = Date.now() + clockError
    const shown = popupItem.value
    value.value = shown === 'report' ? reportCode(classId, now) : signCode(classId, shown.id, now)
  }

  async function readClock(): Promise<void> {
    const now = await store.dispatch('getServiceTime').catch(() => undefined)
    if (now) clockError = now - Date.now()
    clockError ??= 0
    if (popupCode.value) updateCode()
  }
  void readClock()

  function openCode(item: ClassSignItem | 'report'): void {
    popupItem.value = item
    popupCode.value = true
    value.value = ''
    updateCode()
    void readClock()
    window.setTimeout(() => {
      if (clockError !== undefined) return
      clockError = 0
      updateCode()
    }, PATIENCE)
  }

  watch(popupCode, (isOpen) => {
    window.clearInterval(timer)
    if (isOpen) timer = window.setInterval(updateCode, RENEWAL)
  })
  onUnmounted(() => window.clearInterval(timer))
  return { popupCode, popupItem, value, openCode, updateCode }
}
