/*
 * Lists the learner's tasks and works out for each whether it is finished, begun or expired.
 * `TASKS` holds only day offsets; `tasksOf` turns them into times around today and asks `isDone`,
 * which reads the member's progress from the shared state. `tasks` then filters and pages the
 * result. Nothing is stored, so a task changes as soon as the progress behind it does.
 */
import { say } from '../english'
import { planOf, standingOf } from '../exam/attempts'
import { type MemberAsk, paged } from '../kernel/kernel'
import { courseStatus } from '../study/standing'
import { CLOSED, classOf, studentOf } from '../train/records'

/**
 * `from` and `to` are days from today. Leaving `to` out gives the default of 12, while null means
 * no end, because defaults replace only undefined. The weekly courses step by 7: the first runs
 * from -28 to -14, the seventh from 14 to 28.
 */
type Task = [
  name: string,
  businessId: string,
  businessType: number,
  from?: number,
  to?: number | null,
]

const DAY = 86_400_000

/** Days from today. */
const TASKS: Task[] = [
  [say('新员工入职第一课', 'Welcome Aboard'), 'course-1', 1],
  [say('客户服务礼仪测验', 'Quiz: Service Manners'), 'exam-status-5', 3],
  [say('新任经理 90 天训练营', 'The First 90 Days'), 'subject-1', 2],
  [
    say(
      '年度培训需求调研：请为明年的课程投出你的一票，让培训更贴近你的工作',
      'What do you need next year? Vote for the courses that would help you most',
    ),
    'survey-1',
    4,
  ],
  [say('总裁面对面：2026 战略解读', 'Town Hall: Strategy 2026'), 'live-1', 6],
  [say('青澜领航班 · 第六期', 'Lead the Way · Class 6'), 'class-1', 5, -10, null],
  [say('学完《项目管理实战》', 'Finish "Projects from Plan to Review"'), 'course-2', 1, -20, null],
  [say('安全生产警示教育（补学）', 'Lessons from Accidents (overdue)'), 'course-5', 1, -60, -30],
  [say('合同法律风险测验', 'Quiz: Risks in Contracts'), 'exam-status-6', 3, -9, 7],
  [say('第四季度产品知识测验', 'Product Quiz, Fourth Quarter'), 'exam-status-4', 3, 1, 8],
  [say('安全月专题学习', 'Safety Month'), 'subject-4', 2, -40, 5],
  [say('数字化转型系列课', 'Going Digital'), 'subject-2', 2, 3, 33],
  [say('班车路线优化建议', 'Better Bus Routes'), 'survey-7', 4, -9, 21],
  [say('部门协作评价', 'Working Across Teams'), 'survey-19', 4, 5, 26],
  [say('年终述职怎么讲', 'Presenting Your Year'), 'live-4', 6, 1, null],
  [say('内训师认证培训班', 'Trainer Certification'), 'class-2', 5, -3, 25],
  [say('精益改善绿带班', 'Lean Green Belt'), 'class-8', 5, -90, -40],
  [say('新办公区消防路线确认', 'Fire routes of the new office'), 'notice-1', 9, -2, 5],
  ...['12', '18', '21', '15', '3', '6', '22'].map((number, place): Task => [
    say(`第 ${place + 1} 周自学课程`, `Course of week ${place + 1}`),
    `course-${number}`,
    1,
    place * 7 - 28,
    place * 7 - 14,
  ]),
]

/** Whether the member has done what a task asks for. */
function isDone(ask: MemberAsk, businessType: number, id: string): boolean {
  const { live, research } = ask.state
  const { id: memberId } = ask.member
  if (businessType < 3) return courseStatus(ask, id) === 2
  if (businessType === 3) {
    const plan = planOf(ask, id)
    // One submitted attempt is enough, whatever its result.
    return standingOf(ask, plan, memberId).attempts.some(({ submitTime }) => submitTime)
  }
  if (businessType === 4)
    return research.records.some(
      (one) => one.memberId === memberId && one.researchId === id && one.status === 1,
    )
  // Being a student isn't enough: the class must be closed as well.
  if (businessType === 5) return classOf(ask, id).status === CLOSED && Boolean(studentOf(ask, id))
  // Types 6 and 9 both end here, so a notice also counts as done through the visitors set.
  return live.visitors.has(`${memberId} ${id}`)
}

/** Status 1 not finished, 2 not begun, 3 finished. */
export const tasksOf = (ask: MemberAsk) => {
  // Nine in the morning, local time. Start times count from here, and an end falls nine hours
  // later, at 18:00 on its day.
  const today = new Date(ask.now).setHours(9, 0, 0, 0)
  return (ask.member.id === 'member-1' ? TASKS : []).map(
    ([name, businessId, businessType, from = -3, to = 12], place) => {
      const startTime = today + from * DAY
      const isFinished = isDone(ask, businessType, businessId)
      // Only courses and subjects can be begun. Other types go straight from a `finishStatus` of 0
      // to 2.
      const isBegun = businessType < 3 && courseStatus(ask, businessId) > 0
      // Being finished outweighs the dates. A task with a `to` of -30 is expired only while it
      // isn't finished.
      const status = isFinished ? 3 : startTime > ask.now ? 2 : 1
      return {
        id: `member-task-${place + 1}`,
        name,
        businessId,
        businessType,
        finishStatus: isFinished ? 2 : Number(isBegun),
        status,
        expired: !isFinished && to !== null && to < 0,
        startTime,
        endTime: to === null ? null : today + to * DAY + 9 * 3_600_000,
      }
    },
  )
}

/**
 * Can be asked for as a status, but `tasksOf` never sets it: an expired task is marked by its own
 * flag.
 */
const EXPIRED = '4'

/** The personal centre's home asks for what is open, the list of tasks for one state. */
export function tasks(ask: MemberAsk) {
  const { finishStatus, status } = ask.query
  const found = tasksOf(ask)
    .filter((one) => finishStatus !== '0' || (one.finishStatus !== 2 && !one.expired))
    .filter((one) => {
      if (!status) return true
      // An expired task still has status 1 or 2, so it must be kept out of those lists explicitly.
      return status === EXPIRED ? one.expired : !one.expired && one.status === Number(status)
    })
  return paged(found, ask.query)
}
