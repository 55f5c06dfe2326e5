/*
 * Adds up one member's year of learning from the logs of that period. `billOf` fixes the year and
 * fetches the logs once; totals, months, times of day, fields and the longest streak are all
 * worked out from that one list, with `hours` turning any part of it into a figure. The courses
 * come from the studies and are matched to the logs by id. Days and hours follow the server's
 * local time.
 */
import { say } from '../english'
import type { MemberAsk } from '../kernel/kernel'
import { logsOf, studiesOf, studyTime } from '../records/learning'
import type { Log } from '../records/history'

const DAY = 86_400_000

/** Fields of learning, and the courses in them by number. */
const FIELDS = [
  [say('产品', 'Product'), [14, 17, 2]],
  [say('数据', 'Data'), [4, 8, 12]],
  [say('管理', 'Management'), [6, 15, 21, 23, 24]],
  [say('沟通', 'Communication'), [1, 3, 11, 13, 19, 22]],
  [say('安全', 'Safety'), [5, 16, 18]],
] satisfies [string, number[]][]

/**
 * Rounds to one decimal: a sum of 5400 becomes 15 and then 1.5.
 */
const hours = (logs: Log[]) => Math.round(studyTime(logs) / 360) / 10

/**
 * Local midnight as a number, so that logs of one day give equal values and a Set can merge them.
 */
const dayOf = ({ at }: Log) => new Date(at).setHours(0, 0, 0, 0)

/** The most days in a row. */
function streak(days: number[]): number {
  // The days must be distinct and ascending, since a repeated day would break the run. For the
  // 1st, 2nd, 3rd and 5th the run goes 1, 2, 3, 1 and the result is 3.
  let [longest, run] = [0, 0]
  for (const [place, day] of days.entries()) {
    // A day of the clock change is an hour shorter or longer.
    const isNext = Math.round((day - (days[place - 1] ?? 0)) / DAY) === 1
    run = isNext ? run + 1 : 1
    longest = Math.max(longest, run)
  }
  return longest
}

/**
 * `getMonth` counts from 0.
 */
const DECEMBER = 11

/**
 * The member's last year that is over, or in December the one that ends, added up from what they studied; nothing for
 * whoever hasn't.
 */
export function billOf(ask: MemberAsk) {
  const today = new Date(ask.now)
  // From December 2025 to November 2026 this gives 2025.
  const year = today.getFullYear() - (today.getMonth() === DECEMBER ? 0 : 1)
  const from = new Date(year, 0, 1).getTime()
  // The last millisecond of the year, because `to` is itself part of the period.
  const to = new Date(year + 1, 0, 1).getTime() - 1
  const logs = logsOf(ask, from, to)
  // Past this point there is at least one day, which the average per day and the longest day need.
  if (!logs.length) return {}
  const { fullName, companyOrganization } = ask.member
  const days = [...new Set(logs.map(dayOf))].toSorted((one, other) => one - other)
  const ofDay = (day: number) => hours(logs.filter((one) => dayOf(one) === day))
  const until = (hour: number) =>
    hours(
      logs.filter(({ at }) => {
        const own = new Date(at).getHours()
        // Each span covers the four hours before `hour`: 8 takes in 4:00 to 7:59, and 24 the same
        // logs as `evenings`.
        return own < hour && own >= hour - 4
      }),
    )
  const courses = studiesOf(ask).filter(({ businessType }) => businessType === 0)
  const studied = courses.filter(({ courseId }) => logs.some((one) => one.courseId === courseId))
  // A course studied this year but finished after it counts as studied only.
  const finished = studied.filter(
    ({ finishTime }) => finishTime && finishTime >= from && finishTime <= to,
  )
  const evenings = hours(logs.filter(({ at }) => new Date(at).getHours() >= 20))
  const daysInARow = streak(days)
  // Each figure is rounded by itself, so the months need not add up exactly to the total. The
  // radar also leaves out courses that are in none of the `FIELDS`.
  return {
    year,
    personInfo: {
      memberName: fullName,
      firstLoginDate: '2021-03-15',
      companyName: companyOrganization.name,
    },
    totaLearningTime: { studyTotalTime: hours(logs), beatRate: 87 },
    learningRadar: FIELDS.map(([name, numbers]) => ({
      name,
      value: hours(
        logs.filter(({ courseId }) => numbers.some((one) => courseId === `course-${one}`)),
      ),
    })),
    learningTrajectory: {
      courseTotal: studied.length,
      courseDoneTotal: finished.length,
      avgStudyTime: Math.round((hours(logs) / days.length) * 10) / 10,
      longestStudyTime: Math.max(...days.map(ofDay)),
      continueStudyDay: daysInARow,
      monthStudyTime: Array.from({ length: 12 }, (_, month) =>
        hours(logs.filter(({ at }) => new Date(at).getMonth() === month)),
      ),
    },
    interestPreference: [
      '用户研究',
      '数据分析',
      '产品设计',
      '人工智能',
      '项目管理',
      '结构化思维',
      '商务沟通',
      '领导力',
      '读书会',
      '时间管理',
    ],
    learningPeriod: [4, 8, 12, 16, 20, 24].map((hour) => ({
      name: `${hour}:00`,
      value: until(hour),
    })),
    learningTags: [
      { label: '夜读人', value: `<b>20:00</b> 后学了 ${evenings} 小时` },
      {
        label: '行动派',
        value: `完成率 <b>${Math.round((finished.length / studied.length) * 100)}%</b>`,
      },
      { label: '长跑者', value: `连续 <b>${daysInARow}</b> 天` },
      { label: '勤学者', value: `<b>${days.length}</b> 天在学习` },
    ],
  }
}
