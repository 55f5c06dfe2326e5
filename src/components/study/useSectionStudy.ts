import { onActivated, onBeforeUnmount, onDeactivated, onUnmounted, watch } from 'vue'
import { rootVm } from '@/commons/session/setVm'
import type { Id } from '@/store/records'
import type { SectionProgress } from '@/store/study/types'
import { type PlayReport, REPORT_INTERVAL } from '../media/usePlayReports'
import { playerOf } from './openItem'
import { studyClock } from './studyClock'
import { studyReports } from './studyReports'

export interface StudiedSection {
  /** The course or subject that the section stands in. */
  courseId: Id
  /** Of the section. */
  id: Id
  resourceId: Id
  sectionType: number
  lessonLocation?: string | number | undefined
}

interface Options {
  /** A preview starts nothing and reports nothing. */
  isPreview?: boolean | undefined
  /** False while there is nothing to be seen yet: such time doesn't count. */
  isThere?: () => boolean
  /** Gets each answer of the back end. The open course has it already. */
  counted?: (progress: Partial<SectionProgress>) => void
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
  { isPreview = false, isThere = () => true, counted = () => {} }: Options = {},
) {
  const { $store, global } = rootVm
  const memberId = global.currentUser?.id ?? ''
  const isRecording = ['video', 'audio'].includes(playerOf(sectionType) ?? '')
  let logId: Id | undefined
  let place = { lessonLocation: lessonLocation || 0, resourceTotalTime: 0 }
  const reports = studyReports(
    () => ({ memberId, courseId, sectionId, resourceId, logId, isRecording }),
    counted,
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
    if (!isRecording) timed(report, isThere)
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

/** Reports the time that a screen is seen: at intervals, when it has been long enough, and at the end. */
function timed(report: (seconds: number) => void, isThere: () => boolean): void {
  let reported = 0
  const clock = studyClock((total) => {
    // The rule may have arrived late, or a busy phone missed the very second.
    const isDone = reported < needed() && total >= needed()
    if (isDone || total - reported >= REPORT_INTERVAL / 1000) tell()
  })

  function tell(): void {
    const total = clock.seconds()
    report(total - reported)
    reported = total
  }

  function stop(): void {
    clock.pause()
    tell()
  }

  let isShown = true
  const follow = () => {
    if (isShown && isThere() && document.visibilityState === 'visible') clock.start()
    else stop()
  }
  const show = (shown: boolean) => () => {
    isShown = shown
    follow()
  }
  watch(isThere, follow)
  document.addEventListener('visibilitychange', follow)
  onActivated(show(true))
  onDeactivated(show(false))
  onBeforeUnmount(() => {
    document.removeEventListener('visibilitychange', follow)
    stop()
  })
  follow()
}
