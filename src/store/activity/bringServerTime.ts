import { inTime } from '@/commons/keeping/inTime'
import { rootVm } from '@/commons/session/setVm'
import type { ExamUserRecord } from './examTypes'

/** In ms. After it what is known already has to do, or else the phone's own clock. */
const PATIENCE = 1500

/** A phone's two clocks part where it has slept, or was set. */
const JUMP = 2000

const readings = () => ({ date: Date.now(), run: performance.now() })
let told: { time: number; date: number; run: number } | undefined

function note(time: number | null | undefined): void {
  if (time) told = { time, ...readings() }
}

/** By what the server has last said of its time, as far as the phone can still tell. */
export function serverNow(): number | undefined {
  if (!told) return undefined
  const { date, run } = readings()
  const passed = date - told.date
  return Math.abs(run - told.run - passed) < JUMP ? told.time + passed : undefined
}

function timed(exam: ExamUserRecord): ExamUserRecord {
  const currentTime = serverNow()
  return currentTime ? { ...exam, examRecord: { ...exam.examRecord, currentTime } } : exam
}

/**
 * An exam that the member has never begun may come without the time: whether it is open is not for the phone to say.
 * `toldLate` gets it once more, should the phone's own clock have to do until then.
 */
export async function bringServerTime(
  exam: ExamUserRecord,
  toldLate?: (exam: ExamUserRecord) => void,
): Promise<ExamUserRecord> {
  const { examRecord, startTime, endTime, applicantStartTime, applicantEndTime } = exam
  const isTimed = startTime || endTime || applicantStartTime || applicantEndTime
  note(examRecord?.currentTime)
  if (examRecord?.currentTime || !isTimed) return exam
  const asked = rootVm.$store.dispatch('messageServiceTime').then(note)
  await inTime(asked, PATIENCE)
  if (!serverNow())
    asked.then(
      () => toldLate?.(timed(exam)),
      () => {},
    )
  return timed(exam)
}
