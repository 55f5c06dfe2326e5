import { computed, ref, shallowRef, watch } from 'vue'
import { date, instantOf } from '@/commons/format/time'
import { toastFailure } from '@/commons/screen/feedback'
import { type LoadStatus, statusAfter } from '@/commons/screen/loadStatus'
import { knownMemberId } from '@/commons/session/memberKnown'
import { useAside } from '@/components/status/useAside'
import { useServerNow } from '@/components/status/useServerNow'
import { onVisit } from '@/components/view/onReturn'
import { latest } from '@/store/latest'
import { type Id, listOf } from '@/store/records'
import { store } from '@/store/store'
import type { ClassActivityItem, ClassRecord } from '@/store/train/types'
import { useClass } from '../class/useClass'
import type { TimetableDay } from './DayStrip.vue'

/** A class that runs for years shows the days around today. */
const MOST_DAYS = 370

/** The days from the one to the other, whatever their length: clocks may be changed in between. */
function daysBetween(start: number, end: number): string[] {
  const day = new Date(start)
  day.setHours(12, 0, 0, 0)
  const days: string[] = []
  while (date(day.getTime()) <= date(end) && days.length < MOST_DAYS) {
    days.push(date(day.getTime()))
    day.setDate(day.getDate() + 1)
  }
  return days
}

const noon = (name: string) => new Date(`${name.replaceAll('-', '/')} 12:00`).getTime()

/** The days of a class, and what is on at the chosen one. */
export function useTimetable(classId: Id) {
  const { data: cdata, load: loadClass } = useClass(() => classId)
  const serverNow = useServerNow()
  const today = computed(() => date(serverNow.value))
  /** The days of the class from its start to its end. */
  const span = shallowRef<[number, number]>()
  const days = computed(() => (span.value ? daysBetween(...span.value) : []))
  // Without the dots the days can be turned all the same.
  const { answer: busy } = useAside(
    async () => {
      const [startTime, endTime] = span.value!
      return listOf(await store.dispatch('getClassTimeByIdFn', { id: classId, startTime, endTime }))
    },
    { of: () => span.value?.join(), afterBack: true },
  )
  const timeline = computed<TimetableDay[]>(() =>
    days.value.map((name) => ({
      name,
      on: (busy.value ?? []).some(
        (one) =>
          date(one.startTime) <= name &&
          name <= date((instantOf(one.endTime) ?? span.value![1]) - 1),
      ),
    })),
  )
  const isActive = ref(0)
  /** Nothing until the day's answer has come. */
  const datalist = shallowRef<ClassActivityItem[]>()
  const status = ref<LoadStatus>('loading')
  const isLoading = ref(false)
  /** Whoever comes back on another day finds that one. */
  let openedOn = ''

  function spanOf({ startTime, endTime }: ClassRecord): [number, number] {
    const now = serverNow.value
    const [start = now, end = now] = [instantOf(startTime), instantOf(endTime)]
    const half = (MOST_DAYS / 2) * 86_400_000
    if (end - start < 2 * half) return [start, Math.max(start, end)]
    const from = Math.max(start, Math.min(now, end) - half)
    return [from, Math.min(end, from + 2 * half)]
  }

  async function load(): Promise<void> {
    status.value = 'loading'
    datalist.value = undefined
    try {
      span.value = spanOf(await loadClass())
      toToday()
      await loadDay()
    } catch (failure) {
      status.value = statusAfter(failure)
    }
  }

  function toToday(): void {
    openedOn = today.value
    const place = days.value.findIndex((name) => name >= openedOn)
    const day = place < 0 ? days.value.length - 1 : place
    if (day !== isActive.value) datalist.value = undefined
    isActive.value = day
  }
  // It changes at midnight, and where the phone has the wrong day.
  watch(today, (_, before) => {
    if (days.value[isActive.value] !== before) return
    toToday()
    void loadDay()
  })

  async function loadDay(): Promise<void> {
    const day = timeline.value[isActive.value]
    if (!day) return
    const isLatest = latest(datalist)
    isLoading.value = true
    if (!datalist.value) status.value = 'loading'
    try {
      const wanted = { id: classId, uid: await knownMemberId(), time: noon(day.name) }
      const list = await store.dispatch('classSignupBusinessListAction', wanted)
      if (isLatest()) datalist.value = listOf(list)
    } catch (failure) {
      if (!isLatest()) return
      status.value = statusAfter(failure)
      if (datalist.value) await toastFailure(failure)
    } finally {
      if (isLatest()) isLoading.value = false
    }
  }

  function action(_name: string, index: number): void {
    isActive.value = index
    datalist.value = undefined
    void loadDay()
  }

  void load()
  onVisit((way) => {
    if (openedOn !== today.value) return load()
    if (way === 'anew') toToday()
    // It may have been closed meanwhile.
    void loadClass().catch(() => {})
    return loadDay()
  })
  return { cdata, today, timeline, isActive, datalist, status, isLoading, load, loadDay, action }
}
