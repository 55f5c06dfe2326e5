import { rootVm } from '@/commons/session/setVm'
import type { StudyReport } from '@/store/study/recordStudy'

type Place = Pick<StudyReport, 'lessonLocation' | 'resourceTotalTime'>
type Stretch = Place & Pick<StudyReport, 'studyTime' | 'createTime'>

let isClosing = false
window.addEventListener('pagehide', () => (isClosing = true))
window.addEventListener('pageshow', () => (isClosing = false))

/** Out of sight, the page may get no further word before it ends. */
const isPageLeft = () => isClosing || document.visibilityState === 'hidden'

/**
 * Sends the study of one section, one report after the other: answers out of order would take the
 * member's progress back.
 */
export function studyReports(about: () => Omit<StudyReport, keyof Stretch>, place: Place) {
  let isSending = false
  /** The last report was answered. */
  let isReached = true
  let waiting: Stretch | undefined

  async function record(stretch: Stretch, isKept = false): Promise<void> {
    const progress = await rootVm.$store.dispatch('recordStudy', {
      ...about(),
      ...stretch,
      isKept,
    })
    if (!isKept) isReached = Boolean(progress)
  }

  const join = (stretch: Stretch, later: Stretch | undefined): Stretch => ({
    ...stretch,
    ...later,
    studyTime: stretch.studyTime + (later?.studyTime ?? 0),
    createTime: stretch.createTime,
  })

  async function send(): Promise<void> {
    if (isSending) return
    isSending = true
    while (waiting) {
      const stretch = waiting
      waiting = undefined
      try {
        await record(stretch)
      } catch (error) {
        // Its code could not be fetched: the next report tries again.
        console.warn('study:', (error as Error).message)
        waiting = join(stretch, waiting)
        break
      }
    }
    isSending = false
  }

  /** Nobody may be there to send it later: what still waits goes to the device's own records. */
  function leave(): void {
    const stretch = waiting
    waiting = undefined
    if (stretch) record(stretch, true).catch((error) => console.warn('study:', error))
  }

  return {
    add(studyTime: number, to: Place): void {
      if (!studyTime && to.lessonLocation === place.lessonLocation) return
      place = to
      const stretch = { ...to, studyTime, createTime: Date.now() - studyTime * 1000 }
      waiting = waiting ? join(waiting, stretch) : stretch
      const isLate = isPageLeft() && (isSending || !isReached || !navigator.onLine)
      if (isLate) leave()
      else void send()
    },
    leave,
  }
}
