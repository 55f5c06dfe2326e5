import { rootVm } from '@/commons/setVm'
import type { StudyReport } from '@/store/study/recordStudy'
import type { SectionProgress } from '@/store/study/types'

type Place = Pick<StudyReport, 'lessonLocation' | 'resourceTotalTime'>
type Stretch = Place & Pick<StudyReport, 'studyTime' | 'createTime'>

/**
 * Sends the study of one section, one report after the other: answers out of order would take the
 * member's progress back.
 */
export function studyReports(
  about: () => Omit<StudyReport, keyof Stretch>,
  counted: (progress: Partial<SectionProgress>) => void,
  place: Place,
) {
  let isSending = false
  let waiting: Stretch | undefined

  const record = (stretch: Stretch, isKept = false) =>
    rootVm.$store
      .dispatch('recordStudy', { ...about(), ...stretch, isKept })
      .then((progress) => progress && counted(progress))
      .catch((error) => console.warn('study:', error))

  async function send(): Promise<void> {
    if (isSending) return
    isSending = true
    while (waiting) {
      const stretch = waiting
      waiting = undefined
      await record(stretch)
    }
    isSending = false
  }

  /** Nobody may be there to send it later: what still waits goes to the device's own records. */
  function leave(): void {
    if (waiting) void record(waiting, true)
    waiting = undefined
  }

  return {
    add(studyTime: number, to: Place): void {
      if (!studyTime && to.lessonLocation === place.lessonLocation) return
      place = to
      const before = waiting?.studyTime ?? 0
      const createTime = waiting?.createTime ?? Date.now() - studyTime * 1000
      waiting = { ...to, createTime, studyTime: before + studyTime }
      const isLate = document.visibilityState === 'hidden' && (isSending || !navigator.onLine)
      if (isLate) leave()
      else void send()
    },
    leave,
  }
}
