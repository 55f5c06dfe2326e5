import { createMembers } from '../company/members'
import { courses } from '../study/courses'
import { subjects } from '../study/subjects'

const DAY = 86_400_000
const HOUR = 3_600_000

/** Somebody's way through a course or subject. */
export interface StudyRecord {
  id: string
  memberId: string
  courseId: string
  businessType: 0 | 2
  isRequired: 0 | 1
  /** 1: chosen by the member. 2: given by the organisation. */
  type: 1 | 2
  registerTime: number
  finishTime: number | null
}

/** A stretch of study on one day, in seconds. All figures about time are sums of these. */
export interface Log {
  memberId: string
  courseId: string
  at: number
  pc: number
  app: number
}

interface Past {
  /** Finished last year; finished since; not finished yet; given by the organisation, and not begun. */
  former: string[]
  finished: string[]
  running: string[]
  open: string[]
}

const ids = (kind: string, ...numbers: number[]) => numbers.map((number) => `${kind}-${number}`)

const ofLearner: Past = {
  former: [...ids('course', 11, 13, 14, 16, 17, 19), 'subject-15'],
  finished: [...ids('course', 12, 18, 21, 23), 'subject-8'],
  running: [...ids('course', 1, 2, 15), 'subject-1', 'subject-4'],
  open: [...ids('course', 3, 4, 5, 6, 9, 10, 22), ...ids('subject', 2, 3, 5, 7)],
}

/** Colleagues have been through some of the later courses, each through another choice. */
function ofColleague(number: number): Past {
  const all = ids('course', 11, 12, 13, 14, 16, 17, 18, 19, 20, 21, 22, 23, 24)
  const own = all.filter((_, place) => (place * 5 + number * 3) % 13 < 2 + ((number * 4) % 11))
  const half = Math.floor(own.length / 2)
  const running = ids('course', 1, 2, 15).slice(number % 4)
  return { former: own.slice(0, half), finished: own.slice(half), running, open: [] }
}

const pastOf = (memberId: string): Past | undefined => {
  const number = Number(memberId.split('-')[1])
  if (number === 1) return ofLearner
  // These have only just come.
  return ![2, 3, 8].includes(number) ? ofColleague(number) : undefined
}

/** Sessions of study, spread evenly over a period, one course after the other. */
function sessions(memberId: string, courseIds: string[], from: number, to: number): Log[] {
  const EACH = 8
  const step = (to - from) / (courseIds.length * EACH)
  return courseIds.flatMap((courseId, place) =>
    Array.from({ length: EACH }, (_, session) => {
      const number = place * EACH + session
      const day = new Date(from + step * number).setHours(0, 0, 0, 0)
      const at = Math.min(day + [7, 21, 12, 20, 9, 21, 18][number % 7]! * HOUR, to)
      const seconds = 1500 + ((place * 7 + session * 13) % 8) * 480
      const isOnPhone = number % 3 > 0
      return { memberId, courseId, at, pc: isOnPhone ? 0 : seconds, app: isOnPhone ? seconds : 0 }
    }),
  )
}

export function createHistory(now: number) {
  const year = new Date(now).getFullYear()
  const today = new Date(now).setHours(9, 0, 0, 0)
  const first = new Date(year, 0, 1).getTime()
  /** Early in a year most of it lies in the one before: nobody learns for days on its first morning. */
  const since = Math.min(first, now - 120 * DAY)
  const lastDay = new Date(year - 1, 11, 31).getTime()
  const studies: StudyRecord[] = []
  const logs: Log[] = []
  /** By "member course", as the study keeps them. */
  const statuses = new Map<string, number>()
  for (const { id: memberId } of createMembers()) {
    const past = pastOf(memberId)
    if (!past) continue
    const { former, finished, running, open } = past
    const own = [
      ...sessions(memberId, former, new Date(year - 1, 0, 1).getTime(), first - 31 * DAY),
      ...sessions(memberId, [...finished, ...running], since, now - 60_000),
    ].filter(({ at }) => at < lastDay || at >= first)
    // Somebody studied on the last evening of the year, and nothing else that day.
    const last = lastDay + 22 * HOUR
    if (former[0]) own.push({ memberId, courseId: former[0], at: last, pc: 0, app: 1800 })
    logs.push(...own)
    for (const id of running) statuses.set(`${memberId} ${id}`, 1)
    for (const id of [...former, ...finished]) statuses.set(`${memberId} ${id}`, 2)
    const all = [...former, ...finished, ...running, ...open]
    studies.push(
      ...all.map((courseId, place): StudyRecord => {
        const times = own.filter((one) => one.courseId === courseId).map(({ at }) => at)
        const isFinished = statuses.get(`${memberId} ${courseId}`) === 2
        return {
          id: `study-record-${memberId}-${courseId}`,
          memberId,
          courseId,
          businessType: courseId.startsWith('subject') ? 2 : 0,
          isRequired: Number(courseId.split('-')[1]) % 3 === 1 ? 1 : 0,
          type: place % 2 ? 1 : 2,
          registerTime: times.length ? Math.min(...times) : today - (place - 10) * DAY,
          finishTime: isFinished ? Math.max(...times) : null,
        }
      }),
    )
  }
  return { studies, logs, statuses }
}

/** By its id, whatever it is. */
export const studied = (courseId: string) =>
  [...courses, ...subjects].find(({ id }) => id === courseId)!
