import { type Ref, ref, shallowRef, watch } from 'vue'
import type { ClassSignItem } from '@/store/profile/trainTypes'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import { reportCode, signCode } from './codes'

/** So long the back end has to say its time before a class that waits gets a code by the phone's. */
const PATIENCE = 2000
/** Well before the code on the screen expires. */
const RENEWAL = 30_000

/** The code of a sign-in or of the report-in, always fresh while it is shown, also after the phone has slept. */
export function useAttendanceCode(classId: Id, now: Readonly<Ref<number>>) {
  const popupCode = ref(false)
  const popupItem = shallowRef<ClassSignItem | 'report'>('report')
  const value = ref('')
  /** By the clock of a phone that is slow, every code would be an old one. */
  let clockError: number | undefined
  /** By the phone's clock. */
  let madeAt = 0

  function updateCode(): void {
    if (clockError === undefined) return
    madeAt = Date.now()
    const time = madeAt + clockError
    const shown = popupItem.value
    value.value = shown === 'report' ? reportCode(classId, time) : signCode(classId, shown.id, time)
  }

  async function readClock(): Promise<void> {
    const time = await store.dispatch('getServiceTime').catch(() => undefined)
    if (time) clockError = time - Date.now()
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

  watch(now, (time) => {
    const age = Math.abs(time - madeAt)
    if (!popupCode.value || age < RENEWAL) return
    updateCode()
    // The phone has slept, or its clock was put right.
    if (age > 2 * RENEWAL) void readClock()
  })
  return { popupCode, popupItem, value, openCode, updateCode }
}
