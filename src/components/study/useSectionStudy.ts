import { onActivated, onBeforeUnmount, onDeactivated, onUnmounted, watch } from 'vue'
import { rootVm } from '@/commons/session/setVm'
import type { Id } from '@/store/records'
import type { StudiedSection } from '@/store/study/types'
import { studyClock } from '../media/studyClock'
import { useOneWindow } from '../media/useOneWindow'
import { type PlayReport, REPORT_INTERVAL } from '../media/usePlayReports'
import { playerOf } from './openItem'
import { runningStretch } from './runningStretch'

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
  section: StudiedSection,
  { isPreview = false, sight = () => 'page' }: Options = {},
) {
  const { sectionType, lessonLocation } = section
  const isRecording = ['video', 'audio'].includes(playerOf(sectionType) ?? '')
  let logId: Id | undefined
  let place = { lessonLocation: lessonLocation || 0, resourceTotalTime: 0 }
  const stretch = isPreview
    ? undefined
    : runningStretch(section, () => ({ isRecording, logId }), place)

  if (stretch) {
    const { dispatch } = rootVm.$store
    // Without a network its code would come too late.
    dispatch('readyToPost').catch(() => {})
    dispatch('startProgress', section.id)
      .then((id) => (logId = id || undefined))
      .catch(() => {})
    const onVisibility = () => document.visibilityState === 'hidden' && stretch.close()
    // On the window it comes after the players, which hear of it on the document and tell their last second.
    window.addEventListener('visibilitychange', onVisibility)
    window.addEventListener('pagehide', stretch.close)
    onUnmounted(() => {
      window.removeEventListener('visibilitychange', onVisibility)
      window.removeEventListener('pagehide', stretch.close)
      stretch.close()
    })
    if (!isRecording) timed(report, sight)
  }

  function report(studyTime: number, isEnd = false): void {
    stretch?.add(studyTime, place)
    if (isEnd) stretch?.close()
  }

  return {
    played({ currentTime, duration, studyTime, isPlaying }: PlayReport): void {
      place = { lessonLocation: Math.round(currentTime), resourceTotalTime: Math.round(duration) }
      report(studyTime, !isPlaying)
    },
    turned(page: number, pages: number): void {
      place = { lessonLocation: page, resourceTotalTime: pages }
    },
  }
}

/** Seconds that a document must be open to count as done. */
const needed = () =>
  Number(rootVm.$store.state.study.course.courseRule?.courseTime?.courseCompletionRules)

/** Behind the phone's reader the page may hear nothing; a silence beyond this, in ms, was sleep. */
const READING = 600_000

/** Reports the time that something is seen: at intervals, when it has been long enough, and at the end. */
function timed(report: (seconds: number, isEnd: boolean) => void, sight: () => Sight): void {
  const clock = studyClock({ unseen: READING })
  let reported = 0
  let isComplete = false
  let timer: ReturnType<typeof setInterval> | undefined

  function tell(isEnd: boolean): void {
    const seconds = clock.take()
    reported += seconds
    report(seconds, isEnd)
  }

  function tick(): void {
    const total = Math.floor(clock.elapsed() / 1000)
    // The rule may have arrived late, or a busy phone missed the very second.
    const isDone = !isComplete && total >= needed()
    isComplete ||= isDone
    if (isDone || total - reported >= REPORT_INTERVAL / 1000) tell(isDone)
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
    tell(true)
  }

  let isShown = true
  /** Another window of the browser is studied, beside this one. */
  let isElsewhere = false
  let toldAt = 0
  const studyHereOnly = useOneWindow(() => {
    // Whoever comes back to a hidden one studies here, also in a frame, which keeps focus and taps to itself.
    if (document.visibilityState === 'hidden') return
    isElsewhere = true
    toldAt = Date.now()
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

  function onVisibility(): void {
    // A browser may hide a tab only after the next one has begun.
    if (Date.now() - toldAt < 1000) isElsewhere = false
    follow()
  }

  watch(sight, follow)
  document.addEventListener('visibilitychange', onVisibility)
  window.addEventListener('focus', comeBack)
  window.addEventListener('pointerdown', comeBack)
  onActivated(show(true))
  onDeactivated(show(false))
  onBeforeUnmount(() => {
    document.removeEventListener('visibilitychange', onVisibility)
    window.removeEventListener('focus', comeBack)
    window.removeEventListener('pointerdown', comeBack)
    stop()
  })
  follow()
}
