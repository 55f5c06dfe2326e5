/*
 * Keeps the records of study and pays out for them. Beginning a course sets its status and adds
 * one study record; logging time earns points by the half hour; settling goes through the records
 * and rewards what has become finished. A course that was never begun has no record from here, so
 * settling passes it by.
 */
import type { MemberAsk } from '../kernel/kernel'
import { earn } from '../mall/rules'
import { changeUnits } from '../mall/units'
import { studied } from '../records/history'
import { courseStatus } from './standing'

const HALF_HOUR = 1800
const GIVEN_UP = 3

/** Begins a course or subject, or takes up again what was given up. */
export function begin({ member: { id: memberId }, now, state }: MemberAsk, courseId: string): void {
  const { courseStatuses } = state.study
  const key = `${memberId} ${courseId}`
  const status = courseStatuses.get(key)
  if (status && status !== GIVEN_UP) return
  courseStatuses.set(key, 1)
  const { studies } = state.records
  // A course taken up again keeps its first record and registerTime.
  if (studies.some((one) => one.memberId === memberId && one.courseId === courseId)) return
  studies.push({
    id: `study-record-${memberId}-${courseId}`,
    memberId,
    courseId,
    businessType: courseId.startsWith('subject') ? 2 : 0,
    isRequired: 0,
    type: 1,
    registerTime: now,
    finishTime: null,
  })
}

/** Time that was studied on the phone just now. */
export function logStudy(ask: MemberAsk, courseId: string, seconds: number): void {
  const { logs } = ask.state.records
  const { id: memberId } = ask.member
  const today = new Date(ask.now).setHours(0, 0, 0, 0)
  const own = logs.filter((one) => one.memberId === memberId && one.at >= today)
  // Summed before the new seconds are added below; afterwards they would count twice.
  const before = own.reduce((sum, { pc, app }) => sum + pc + app, 0)
  const known = own.find((one) => one.courseId === courseId)
  if (known) known.app += seconds
  else if (seconds) logs.push({ memberId, courseId, at: ask.now, pc: 0, app: seconds })
  const halfHours = (all: number) => Math.floor(all / HALF_HOUR)
  // Earns once for each half hour completed today: 1700 seconds before and 2000 now make 3700, so
  // the count goes from 0 to 2 and two are earned.
  for (let one = halfHours(before); one < halfHours(before + seconds); one++)
    earn(ask, 'study_time')
}

/** What the member has finished by now earns its points, credits and class hours, once. */
export function settle(ask: MemberAsk): void {
  for (const one of ask.state.records.studies) {
    const isOpen = one.memberId === ask.member.id && !one.finishTime
    if (!isOpen || courseStatus(ask, one.courseId) !== 2) continue
    // The mark that makes the reward happen once: the next settling skips this record.
    one.finishTime = ask.now
    const { name, credit, courseHour } = studied(one.courseId)
    earn(ask, one.businessType ? 'finish_subject' : 'finish_course', name)
    changeUnits(ask, credit, courseHour)
  }
}
