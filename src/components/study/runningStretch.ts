import { isGapDay } from '@/commons/format/time'
import { pageMark } from '@/commons/keeping/livePage'
import { sendKept } from '@/commons/keeping/outbox'
import type { Work } from '@/commons/keeping/work'
import { screenInFront } from '@/commons/screen/visits'
import { newNumber } from '@/store/newNumber'
import {
  type Stretch,
  type Stretches,
  isInTheWay,
  openStudy,
  startsOf,
} from '@/store/study/keptStudy'
import { ABANDONED, sendSection } from '@/store/study/sendStudy'
import type { StudiedSection } from '@/store/study/types'

type Place = Pick<Stretch, 'lessonLocation' | 'resourceTotalTime'>

/** Seconds after which a stretch is handed to the back end. The last report may be a moment short. */
const ENOUGH = 14
/** Without a line it grows on up to here. */
const LONGEST = 600

/** The study of one section: kept on the device as it grows, and sent from time to time. */
export function runningStretch(
  section: StudiedSection,
  about: () => Pick<Stretch, 'isRecording' | 'logId'>,
  place: Place,
) {
  const { id, courseId, resourceId } = section
  pageMark()
  const screen = screenInFront()
  let work: Work<Stretches> | undefined
  const opening = openStudy(id).then((opened) => (work = opened))
  let running: { start: string; stretch: Stretch } | undefined
  let from = place.lessonLocation

  /** At once where it can be: the page may be closing. */
  function keep(): Promise<unknown> {
    const { start, stretch } = running!
    return work ? work.put(start, stretch) : opening.then((opened) => opened.put(start, stretch))
  }

  let latest = 0
  /** Each stretch has one of its own behind those before, whatever the device's clock says. */
  function nextStart(began: number): string {
    const known = work ? Number(startsOf(work).at(-1) ?? 0) : 0
    latest = Math.max(began, latest + 1, known + 1)
    return String(latest)
  }

  let isSending = false
  /** Nothing before it has to go first. */
  const isNext = () =>
    !isSending &&
    Object.entries(work?.parts ?? {}).every(
      ([start, stretch]) => start === running?.start || !isInTheWay(stretch),
    )

  function close(): void {
    if (!running) return
    running.stretch = { ...running.stretch, isClosed: true }
    const kept = keep()
    from = running.stretch.lessonLocation
    running = undefined
    isSending = true
    void kept
      .then(() => sendSection(id))
      .then((isWaiting) => isWaiting && sendKept())
      .catch((error) => console.warn('study:', error))
      .finally(() => (isSending = false))
  }

  return {
    add(studyTime: number, to: Place): void {
      if (!studyTime && to.lessonLocation === place.lessonLocation) return
      place = to
      const at = Date.now()
      // Whoever found it untouched for so long may have sent it; and each day has study of its own.
      const isOver = (stretch: Stretch) =>
        at - stretch.at > ABANDONED / 2 || isGapDay(stretch.at, at)
      if (running && isOver(running.stretch)) close()
      const began = at - studyTime * 1000
      // All that follows would count for the day before.
      const { start, stretch } = running ?? { start: nextStart(isGapDay(began, at) ? at : began) }
      const total = (stretch?.studyTime ?? 0) + studyTime
      const requestId = stretch?.requestId ?? newNumber()
      // It may have come out after the set-up.
      const { isUnplaced } = section
      const known = { courseId, resourceId, requestId, isUnplaced, from, page: pageMark(), screen }
      running = { start, stretch: { ...known, ...about(), ...to, studyTime: total, at } }
      const isDue = total >= ENOUGH && isNext()
      if (isDue || total >= LONGEST) close()
      else void keep()
    },
    close,
  }
}
