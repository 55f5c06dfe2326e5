import type { Member } from '../company/members'
import { type MemberAsk, paged } from '../kernel/kernel'

type Task = [
  name: string,
  businessId: string,
  businessType: number,
  status?: 1 | 2 | 3,
  from?: number,
  to?: number | null,
]

const DAY = 86_400_000

/** Status 1 not finished, 2 not begun, 3 finished; days from today. */
const TASKS: Task[] = [
  ['数据安全从我做起', 'course-1', 1],
  ['2026 年信息安全知识考试', 'exam-status-23', 3],
  ['新员工入职专题', 'subject-1', 2],
  ['年度培训需求调研：请为明年的课程投出你的一票，让培训更贴近你的工作', 'survey-2', 4],
  ['大模型如何改变工作', 'live-1', 6],
  ['青澜领航班 · 第六期', 'class-1', 5, 1, -10, null],
  ['学完《项目管理实战》', 'course-2', 1, 1, -20, null],
  ['安全生产警示教育（补学）', 'course-5', 1, 1, -60, -30],
  ['合同法律风险测验', 'exam-status-6', 3, 3, -9, 7],
  ['第四季度产品知识测验', 'exam-status-4', 3, 2, 1, 8],
  ['安全月专题学习', 'subject-4', 2, 3, -40, -5],
  ['数字化转型系列课', 'subject-2', 2, 2, 3, 33],
  ['班车路线优化建议', 'survey-7', 4, 1, -9, 21],
  ['部门协作评价', 'survey-19', 4, 2, 5, 26],
  ['年终述职怎么讲', 'live-4', 6, 2, 1, null],
  ['内训师认证培训班', 'class-2', 5, 1, -3, 25],
  ['精益改善绿带班', 'class-8', 5, 3, -90, -40],
  ['新办公区消防路线确认', 'notice-1', 9, 1, -2, 5],
  ...['3', '6', '8', '11', '12', '15', '18'].map((number, place): Task => [
    `第 ${place + 1} 周自学课程`,
    `course-${number}`,
    1,
    place < 3 ? 3 : place < 5 ? 1 : 2,
    place * 7 - 28,
    place * 7 - 14,
  ]),
]

export const tasksOf = (who: Member, now = Date.now()) => {
  const today = new Date(now).setHours(9, 0, 0, 0)
  return (who.id === 'member-1' ? TASKS : []).map(
    ([name, businessId, businessType, status = 1, from = -3, to = 12], place) => ({
      id: `member-task-${place + 1}`,
      name,
      businessId,
      businessType,
      finishStatus: { 1: place === 0 ? 1 : 0, 2: 0, 3: 2 }[status],
      status,
      expired: status !== 3 && to !== null && to < 0,
      startTime: today + from * DAY,
      endTime: to === null ? null : today + to * DAY + 9 * 3_600_000,
    }),
  )
}

const EXPIRED = '4'

/** The personal centre's home asks for what is open, the list of tasks for one state. */
export function tasks({ member: who, query, now }: MemberAsk) {
  const { finishStatus, status } = query
  const found = tasksOf(who, now)
    .filter((one) => finishStatus !== '0' || (one.finishStatus !== 2 && !one.expired))
    .filter((one) => {
      if (!status) return true
      return status === EXPIRED ? one.expired : !one.expired && one.status === Number(status)
    })
  return paged(found, query)
}
