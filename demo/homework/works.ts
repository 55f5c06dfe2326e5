/*
 * Makes a new set of handed-in works at each call of `createWorks`: four by one learner, then one
 * for each member from the fifth on. The inner `work` fills in what follows from the status and
 * from a running number, and the fields passed to it win over that. The number decides id, text
 * and times, so reordering the calls changes them.
 */
import { say } from '../english'
import { createMembers } from '../company/members'
import { tasks } from './tasks'

/** What a member has handed in for a task. */
export interface Work {
  id: string
  taskId: string
  memberId: string
  /** Who may review it. */
  reviewerId: string
  title: string
  content: string
  attachmentId: string
  /** 1 and 2 reviewed, 3 waits for it, 4 sent back. */
  finishStatus: 1 | 2 | 3 | 4
  /** In tenths. */
  score: number | null
  comments: string
  commitTime: number
  auditTime: number | null
}

const LEARNER = 'member-1'
const EMMA = 'member-4'
const HOUR = 3_600_000

const texts = [
  say(
    '接手团队的第一个月，我会和每位同事单独谈一次，了解大家手上的难处。',
    'In the first month I shall talk to each colleague alone and learn what troubles them.',
  ),
  say(
    '这次拜访让我意识到，先听客户讲完，再拿出方案，成功的机会大得多。',
    'The visit taught me to hear the client out before I show a plan. It works far more often.',
  ),
  say(
    '我们把换型步骤拆成线内和线外两类，准备工作提前完成，停机时间缩短了一半。',
    'We prepare what we can while the line still runs. It now stands still for half the time.',
  ),
]
const praise = say('目标清晰，步骤可行。', 'Clear aims and workable steps.')
const advice = say(
  '请补充每一步的负责人和完成时间，再提交一次。',
  'Please add who does each step and by when, and hand it in again.',
)

export function createWorks(): Work[] {
  const now = Date.now()
  // Raised before use: the second call makes `work-2`, with `texts[2]`, handed in 14 hours ago and
  // reviewed 10 hours ago.
  let number = 0
  const work = (taskId: string, memberId: string, own: Partial<Work> = {}): Work => {
    number++
    const { finishStatus = 3 } = own
    // Sent back counts as reviewed too: it gets a review time, and advice instead of praise.
    const isReviewed = finishStatus !== 3
    return {
      id: `work-${number}`,
      taskId,
      memberId,
      reviewerId: memberId === LEARNER ? EMMA : LEARNER,
      title: tasks.find(({ id }) => id === taskId)!.name,
      content: `<p>${texts[number % texts.length]}</p>`,
      attachmentId: '',
      finishStatus,
      score: null,
      comments: isReviewed ? (finishStatus === 4 ? advice : praise) : '',
      commitTime: now - number * 7 * HOUR,
      auditTime: isReviewed ? now - number * 5 * HOUR : null,
      ...own,
    }
  }
  const colleagues = createMembers().slice(4)
  return [
    work('task-pending', LEARNER, { attachmentId: 'photo.jpg' }),
    work('task-passed', LEARNER, { finishStatus: 1, score: 85 }),
    work('task-unscored', LEARNER, { finishStatus: 1 }),
    work('task-returned', LEARNER, { finishStatus: 4, score: 55 }),
    ...colleagues.flatMap(({ id }, place) => {
      // Statuses, scores and tasks repeat at different paces, which mixes them: place 2 gets
      // status 1, score 92 and `task-class`.
      const finishStatus = ([3, 3, 1, 3, 4, 3, 2] as const)[place % 7]!
      // A score of 0 differs from null, which means none yet. It first shows at place 9, as places
      // 1 and 5 still wait for review.
      const score = finishStatus === 3 ? null : [85, 0, 92, 78][place % 4]!
      const taskId = place % 3 === 2 ? 'task-class' : ['task-1', 'task-passed'][place % 2]!
      return work(taskId, id, { finishStatus, score, attachmentId: place ? '' : 'handbook.pdf' })
    }),
  ]
}
