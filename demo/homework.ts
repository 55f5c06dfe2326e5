/*
 * Lets members hand in homework and reviewers judge it. A work waits with status 3 after submit,
 * and a review moves it to 1 or 4, of which 4 lets the member hand it in again. Both change the
 * same object in the shared state, so reading the progress shows the latest of the two. Tasks of
 * courses have a businessType and those of training classes have none, which decides the service
 * that may review them and the form in which they are listed.
 */
import { type Task, tasks } from './homework/tasks'
import { type Work, createWorks } from './homework/works'
import {
  type Ask,
  type MemberAsk,
  type Route,
  Fault,
  Refusal,
  member,
  open,
  paged,
} from './kernel/kernel'
import { required } from './kernel/refusals'
import { settle } from './study/settle'

export interface HomeworkState {
  works: Work[]
}

export const createState = (): HomeworkState => ({ works: createWorks() })

/**
 * Used from both sides: for handing in over a work that is already judged, and for judging one
 * that is not waiting.
 */
const REVIEWED = 40702
const NOT_ALLOWED = 40703

function taskOf(id: string | undefined): Task {
  const found = tasks.find((one) => one.id === id)
  if (!found) throw new Refusal(404, `no task ${id}`, 404)
  return found
}

const workOf = ({ state }: Ask, taskId: string, memberId: string) =>
  state.homework.works.find((one) => one.taskId === taskId && one.memberId === memberId)

/**
 * Gives the whole member, not just a name, and counts on the id being in the account's list.
 */
const nameOf = ({ state }: Ask, memberId: string) =>
  state.account.members.find(({ id }) => id === memberId)!

/** Only whose work it is, and its reviewer, may read it. */
function progress(ask: MemberAsk, work: Work | undefined) {
  // Nothing handed in yet is no error: the answer is an empty object.
  if (!work) return {}
  if (![work.memberId, work.reviewerId].includes(ask.member.id)) throw new Refusal(NOT_ALLOWED)
  // Takes the reviewer's id out of what is shown.
  const { reviewerId: _, ...shown } = work
  return { ...shown, commitMemberName: nameOf(ask, work.memberId).fullName }
}

function memberProgress(ask: MemberAsk) {
  const { taskId, memberId } = required(ask.query, 'taskId', 'memberId')
  taskOf(taskId)
  const work = workOf(ask, taskId, memberId)
  // Without a work there is no reviewer to compare with, so only the member concerned gets the
  // empty answer.
  if (!work && memberId !== ask.member.id) throw new Refusal(NOT_ALLOWED)
  return progress(ask, work)
}

function submit(ask: MemberAsk) {
  const { taskId, title, content } = required(ask.body, 'taskId', 'title', 'content')
  const { startTime, endTime } = taskOf(taskId)
  // A missing start or end leaves that side open, and the two moments themselves still count as in
  // time.
  if (ask.now < (startTime ?? 0) || ask.now > (endTime ?? Infinity))
    throw new Fault('homework outside of its time')
  const { attachmentId = '' } = ask.body
  // No attachment splits into one empty part and passes. "a,b,c" passes with three, "a,b,c,d" does
  // not.
  if (attachmentId.split(',').length > 3) throw new Fault('more than three attachments')
  const { works } = ask.state.homework
  const known = workOf(ask, taskId, ask.member.id)
  // A work still waiting at 3 may be replaced and one sent back with 4 handed in again. Anything
  // lower is closed.
  if (known && known.finishStatus < 3) throw new Refusal(REVIEWED)
  const handedIn = { title, content, attachmentId, finishStatus: 3 as const, commitTime: ask.now }
  if (known) {
    // Keeps the id and the reviewer. The score and comments of an earlier review also stay until
    // the next one overwrites them.
    Object.assign(known, handedIn)
  } else {
    works.push({
      ...handedIn,
      id: `work-${works.length + 1}`,
      taskId,
      memberId: ask.member.id,
      reviewerId: ask.member.id === 'member-4' ? 'member-1' : 'member-4',
      score: null,
      comments: '',
      auditTime: null,
    })
  }
  return {}
}

/** The tasks of courses and of training classes have a service each, with codes of its own. */
const review = (statuses: Record<string, 1 | 4>, isOfClass: boolean) => (ask: MemberAsk) => {
  const { id, status } = required(ask.body, 'id', 'status')
  const work = ask.state.homework.works.find((one) => one.id === id)
  if (!work || work.reviewerId !== ask.member.id) throw new Refusal(NOT_ALLOWED)
  // A class task has no businessType, so equal values here mean that the task belongs to the other
  // service.
  if (isOfClass === Boolean(taskOf(work.taskId).businessType))
    throw new Fault(`${work.taskId} is reviewed by the other service`)
  if (work.finishStatus !== 3) throw new Refusal(REVIEWED)
  const { score = '', comment = '' } = ask.body
  // A score is empty or a whole number from 0 to 1000. Signs and decimal points fail the pattern.
  if (
    !(status in statuses) ||
    !/^\d*$/.test(score) ||
    Number(score) > 1000 ||
    comment.length > 3000
  )
    throw new Fault(`a review with the status ${status} and the score ${score}`)
  Object.assign(work, {
    finishStatus: statuses[status],
    score: score === '' ? null : Number(score),
    comments: comment,
    auditTime: ask.now,
  })
  // Settles for the member whose work it is. The request carries the reviewer, so a copy with the
  // member exchanged is passed on.
  settle({ ...ask, member: nameOf(ask, work.memberId) })
  return {}
}

/** Tasks of training classes come in a form of their own. */
function toReview(ask: MemberAsk, work: Work) {
  const { fullName, organization } = nameOf(ask, work.memberId)
  const { id, taskId, memberId, finishStatus, score, commitTime, auditTime } = work
  const { name, businessType } = taskOf(taskId)
  // No time of creation is kept, so the time of handing in stands for it.
  const shown = { id, taskId, memberId, score, commitTime, auditTime, createTime: commitTime }
  if (businessType) {
    const studyTask = { id: taskId, name, businessType }
    return { ...shown, finishStatus, studyTask, member: { fullName, organization } }
  }
  // Null while the work waits, then 1 for status 4 and 0 for any other.
  const approvalStutas = finishStatus === 3 ? null : Number(finishStatus === 4)
  const names = { taskName: name, submitName: fullName, orgName: organization.name }
  return { ...shown, ...names, approvalStutas }
}

export const worksToReview = (ask: MemberAsk) =>
  ask.state.homework.works
    .filter(({ reviewerId }) => reviewerId === ask.member.id)
    .map((work) => toReview(ask, work))

const api = '/api/v1/course-study/study-task'

export const routes: Route[] = [
  open('GET', '/api/v1/system/setting/time', ({ now }) => now),
  member('GET', `${api}/find-by-ids`, ({ query }) =>
    tasks.filter(({ id }) => (query.ids ?? '').split(',').includes(id)),
  ),
  member('GET', `${api}/audit-works`, (ask) => paged(worksToReview(ask), ask.query)),
  member('GET', `${api}/find-progress`, (ask) => {
    const { progressId } = required(ask.query, 'progressId')
    const work = ask.state.homework.works.find(({ id }) => id === progressId)
    if (!work) throw new Refusal(404, `no work ${progressId}`, 404)
    return progress(ask, work)
  }),
  member('GET', `${api}/find-people-progress`, memberProgress),
  member('POST', `${api}/submit`, submit),
  member('POST', `${api}/audit`, review({ 1: 1, 4: 4 }, false)),
  member('POST', '/api/v1/train/task-member/approval', review({ 0: 1, 1: 4 }, true)),
  member('GET', `${api}/:id`, ({ params }) => taskOf(params.id)),
]
