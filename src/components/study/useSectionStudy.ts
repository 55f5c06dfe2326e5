import { onActivated, onBeforeUnmount, onDeactivated, onUnmounted, watch } from 'vue'
import { rootVm } from '@/commons/session/setVm'
import type { Id } from '@/store/records'
import type { StudiedSection } from '@/store/study/types'
import { studyClock } from '../media/studyClock'
import { useOneWindow } from '../media/useOneWindow'
import { type PlayReport, REPORT_INTERVAL } from '../media/usePlayReports'
import { playerOf } from './openItem'
import { studyReports } from './studyReports'

/** Where a member sees what is studied: on the page, in the phone's own reader, or not yet. */
export type Sight = 'page' | 'reader' | undefined

interface Options {
  /** A preview starts nothing and reports nothing. */
  isPreview?: boolean | undefined
  /** Of anything but a recording: only what can be seen is timed. */
  sight?: () => Sight
}

/**
 * The study of one section, from the set-up of a component until it goes. Key that component by the
 * section's id: whatever it reports counts for the section that it was set up with.
 *
 * The player of a recording reports it: `<CVideo @commit="study.played" />`. Everything else is timed
 * here, as long as it can be seen; `<CPdf @page-change="study.turned" />` keeps the page.
 */
export function useSectionStudy(
  { courseId, id: sectionId, resourceId, sectionType, lessonLocation }: StudiedSection,
  { isPreview = false, sight = () => 'page' }: Options = {},
) {
  const { $store, global } = rootVm
  const memberId = global.currentUser?.id ?? ''
  const isRecording = ['video', 'audio'].includes(playerOf(sectionType) ?? '')
  let logId: Id | undefined
  let place = { lessonLocation: lessonLocation || 0, resourceTotalTime: 0 }
  const reports = studyReports(
    () => ({ memberId, courseId, sectionId, resourceId, logId, isRecording }),
    place,
  )

  if (!isPreview) {
    prepare(String(sectionId), memberId).catch(() => {})
    void $store.dispatch('startProgress', sectionId).then((id) => (logId = id || undefined))
    const onVisibility = () => document.visibilityState === 'hidden' && reports.leave()
    document.addEventListener('visibilitychange', onVisibility)
    onUnmounted(() => {
      document.removeEventListener('visibilitychange', onVisibility)
      reports.leave()
    })
    if (!isRecording) timed(report, sight)
  }

  function report(studyTime: number): void {
    if (!isPreview) reports.add(studyTime, place)
  }

  return {
    played({ currentTime, duration, studyTime }: PlayReport): void {
      place = { lessonLocation: Math.floor(currentTime), resourceTotalTime: Math.round(duration) }
      report(studyTime)
    },
    turned(page: number, pages: number): void {
      place = { lessonLocation: page, resourceTotalTime: pages }
    },
  }
}

/** Fetches what keeps study on the device: without a network it would come too late. */
async function prepare(id: string, memberId: string): Promise<void> {
  const [{ OffCSDao }] = await Promise.all([
    import('@/dao/study/course/OffCSDao'),
    rootVm.$store.dispatch('readyToRecord'),
  ])
  await OffCSDao.selectOffcsInfo({ id }, memberId)
}

/** Seconds that a document must be open to count as done. */
const needed = () =>
  Number(rootVm.$store.state.study.course.courseRule?.courseTime?.courseCompletionRules)

/** Behind the phone's reader the page may hear nothing; a silence beyond this, in ms, was sleep. */
const READING = 600_000

/** Reports the time that something is seen: at intervals, when it has been long enough, and at the end. */
function timed(report: (seconds: number) => void, sight: () => Sight): void {
  const clock = studyClock({ unseen: READING })
  let reported = 0
  let timer: ReturnType<typeof setInterval> | undefined

  function tell(): void {
    const seconds = clock.take()
    reported += seconds
    report(seconds)
  }

  function tick(): void {
    const total = Math.floor(clock.elapsed() / 1000)
    // The rule may have arrived late, or a busy phone missed the very second.
    const isDone = reported < needed() && total >= needed()
    if (isDone || total - reported >= REPORT_INTERVAL / 1000) tell()
  }

  function start(): void {
    if (timer) return
    timer = setInterval(tick, 1000)
    clock.start()
    studyHereOnly()
  }

  function stop(): void {
    clearInterval(timer)
    timer = undefined
    clock.pause()
    tell()
  }

  let isShown = true
  /** Another window of the browser is studied. */
  let isElsewhere = false
  const studyHereOnly = useOneWindow(() => {
    isElsewhere = true
    follow()
  })

  const isSeen = () =>
    sight() === 'reader' || (sight() === 'page' && document.visibilityState === 'visible')
  function follow(): void {
    if (isShown && !isElsewhere && isSeen()) start()
    else stop()
  }
  const show = (shown: boolean) => () => {
    isShown = shown
    follow()
  }
  function comeBack(): void {
    if (!isElsewhere) return
    isElsewhere = false
    follow()
  }

  watch(sight, follow)
  document.addEventListener('visibilitychange', follow)
  window.addEventListener('focus', comeBack)
  window.addEventListener('pointerdown', comeBack)
  onActivated(show(true))
  onDeactivated(show(false))
  onBeforeUnmount(() => {
    document.removeEventListener('visibilitychange', follow)
    window.removeEventListener('focus', comeBack)
    window.removeEventListener('pointerdown', comeBack)
    stop()
  })
  follow()
}
