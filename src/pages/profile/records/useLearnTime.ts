import { computed } from 'vue'
import { pageOfRows } from '@/store/records'
import { minuteTransformHourNotNumber } from '@/commons/format/duration'
import { date } from '@/commons/format/time'
import { useStoreList } from '@/components/list/useStoreList'
import { useAside } from '@/components/status/useAside'
import { texts } from '@/i18n'
import type { StudiedCourse, StudyTotals } from '@/store/profile/recordTypes'
import { store } from '@/store/store'

/** This year, last year, or a period of the member's own. */
export type Period = 0 | 1 | 2

/** Before this year nothing was recorded. */
export const FIRST_YEAR = 2018
const COURSES = 0

const yearOf = (year: number) => ({
  startTime: new Date(year, 0, 1).getTime(),
  endTime: new Date(year + 1, 0, 1).getTime() - 1,
})

const written = (time: number) => ({
  chinaTest: date(time),
  englishTest: date(time),
  timeString: String(time),
})

/** What was studied in a period, and how long. The latest choice counts, whatever arrives after it. */
export function useLearnTime() {
  const { profile } = store.state
  const set = (fields: Partial<typeof profile>) => store.commit('PROFILE_SET_RECORDS', fields)

  const range = computed(() => ({
    startTime: Number(profile.profileStartObject.timeString),
    endTime: Number(profile.profileEndObject.timeString),
  }))

  /** Of the whole list, as the last answer told it. */
  let count: number | undefined
  const list = useStoreList<StudiedCourse>({
    async ask(wanted) {
      // Whatever brings the list anew brings its totals too; those of another period come by themselves.
      if (wanted.page === 1 && readPeriod === period()) void readTotals()
      const query = { ...wanted, businessType: COURSES, ...range.value }
      const page = await store.dispatch('getLearnCourseAjaxTimeSelect', query)
      count = page.recordCount
      return pageOfRows(page, (row) => ({ ...row, id: row.courseId }))
    },
    rows: () => profile.profileLearnCourseDatas,
    fill(all) {
      set({
        profileLearnCourseDatas: all,
        profileLearnCourseDatasLength: all.length ? (count ?? all.length) : 0,
      })
    },
    end: (isLast) => set({ profileLearnLoadMoreNot: isLast }),
  })

  const period = () => (range.value.endTime ? Object.values(range.value).join('-') : undefined)
  let readPeriod: string | undefined
  const { answer: totals, load: readTotals } = useAside<StudyTotals>(
    async () => {
      readPeriod = period()
      // Of whoever hasn't learnt anything there may be no record.
      return (await store.dispatch('profileGetLearnTimeAll', range.value)) || {}
    },
    { of: period },
  )

  /** Whether the member has chosen the period. */
  let isChosen = false
  function show(period: Period, startTime: number, endTime: number): void {
    const { toYear, prevYear, ownPeriod } = texts.profileStrings.myLearnTime
    set({
      profileLearnSelected: period,
      profileLearnTimeSelectTime: [toYear, prevYear, ownPeriod][period]!,
      profileStartObject: written(startTime),
      profileEndObject: written(endTime),
    })
    list.restart()
  }

  function choose(period: Period, startTime: number, endTime: number): void {
    isChosen = true
    show(period, startTime, endTime)
  }

  const thisYear = () => Number(profile.profileServiceTime) || new Date().getFullYear()
  function selectTime(period: 0 | 1): void {
    const { startTime, endTime } = yearOf(thisYear() - period)
    choose(period, startTime, endTime)
  }

  /** The last moment of a day, which counts as a whole. */
  const endOf = (day: Date) =>
    new Date(day.getFullYear(), day.getMonth(), day.getDate() + 1).getTime() - 1

  /** An end that lies before the new start moves along to today. */
  function selectStart(day: Date): void {
    const { endTime } = range.value
    const start = day.getTime()
    choose(2, start, endTime > start ? endTime : Math.max(endOf(new Date()), endOf(day)))
  }

  /** A start that lies behind the new end moves to the beginning of its year. */
  function selectEnd(day: Date): void {
    const { startTime } = range.value
    const end = endOf(day)
    choose(2, startTime < end ? startTime : yearOf(day.getFullYear()).startTime, end)
  }

  /** Of what the list shows, as long as the member hasn't chosen. */
  let shownYear: number | undefined
  function showThisYear(): void {
    if (isChosen || shownYear === thisYear()) return
    shownYear = thisYear()
    const { startTime, endTime } = yearOf(shownYear)
    show(0, startTime, endTime)
  }
  /** The phone's clock may be wrong, and its year with it. */
  useAside(async () => {
    try {
      const now = await store.dispatch('getServiceTime')
      if (now) set({ profileServiceTime: new Date(now).getFullYear() })
    } finally {
      showThisYear()
    }
  })

  function hours(...seconds: (number | undefined)[]): string {
    // Unknown isn't 0.
    if (!totals.value) return '--'
    return minuteTransformHourNotNumber(...seconds.map((one) => Number(one) || 0))
  }
  const figures = computed(() => {
    const { pcStudyTime: pc, appStudyTime: app } = totals.value ?? {}
    return { allTime: hours(pc, app), pcTime: hours(pc), appTime: hours(app) }
  })

  return { list, figures, range, selectTime, selectStart, selectEnd }
}
