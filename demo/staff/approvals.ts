/*
 * Runs requests for approval through their steps, from a prepared set of examples to the decisions
 * members make. `taskOf` answers the central question, whether a request waits for a given member,
 * and the lists, the check for a task and `operate` all rest on it. A decision is first recorded
 * in its step, then `advance` opens the next step or ends the request. The requests are changed in
 * place in `state.message.approvals`, so the next call sees the result.
 */
import { say } from '../english'
import {
  type Ask,
  type MemberAsk,
  type Route,
  Fault,
  Refusal,
  member,
  paged,
} from '../kernel/kernel'
import { required } from '../kernel/refusals'

const DAY = 86_400_000
const HOUR = 3_600_000
/**
 * One set of numbers serves for decisions and for whole requests. `waiting` isn't stored by the
 * code here: `list` reports it in place of `underWay` for requests that wait for the asker.
 */
const [rejected, agreed, revoked, waiting, underWay] = [0, 1, 2, 3, 4] as const
type Status = 0 | 1 | 2 | 3 | 4

interface Decision {
  memberId: string
  result: Status
  time: number
  comment: string
}

interface Step {
  id: string
  name: string
  organization: string
  /** 0: any one of them decides; 1: all of them sign. */
  type: 0 | 1
  /**
   * An empty list means the step passes by itself as soon as it is reached.
   */
  candidates: string[]
  /** The request has come this far. */
  isReached: boolean
  /**
   * In order of time. A withdrawal is recorded here too, so an entry may come from the starter,
   * who need not be a candidate.
   */
  decisions: Decision[]
}

export interface Approval {
  id: string
  businessId: string
  starterId: string
  startTime: number
  status: Status
  steps: Step[]
}

const departmentHead = say('部门负责人审批', 'Head of department')
const academy = say('学院会审', 'Academy board')
const group = say('集团办公室备案', 'Group office')
const fine = say('内容扎实，同意发布。', 'Solid content, please publish.')
const lacking = say(
  '案例部分请补充数据来源后再提交。',
  'Please name the sources of the cases first.',
)

/**
 * The second steps built by `approval` share this very array. To change the candidates of one
 * request, give it a new array, as `asked` does.
 */
const MANY = ['member-4', 'member-6', 'member-9', 'member-11', 'member-14', 'member-16']

/** From the first step, which waits, on. */
export function createApprovals(): Approval[] {
  const today = new Date().setHours(9, 0, 0, 0)
  // Counts calls of `approval`, not requests in the result. The fourth request is `approval-4`,
  // but `asked` calls `approval` once more for its steps, so their ids begin with `task-5` and the
  // next request is `approval-6`.
  let number = 0
  const approval = (businessId: string, starterId: string, days: number): Approval => {
    number += 1
    const id = `approval-${number}`
    const step = (place: number, rest: Omit<Step, 'id' | 'isReached' | 'decisions'>): Step => ({
      id: `task-${number}-${place}`,
      isReached: place === 1,
      decisions: [],
      ...rest,
    })
    return {
      id,
      businessId,
      starterId,
      startTime: today - days * DAY,
      status: underWay,
      steps: [
        step(1, {
          name: departmentHead,
          organization: '产品研发中心',
          type: 0,
          candidates: ['member-1', 'member-4'],
        }),
        step(2, { name: academy, organization: '学习发展部', type: 1, candidates: MANY }),
        step(3, { name: group, organization: '集团办公室', type: 0, candidates: [] }),
      ],
    }
  }
  // Plays a request forward to the given status. The steps are changed in place and the returned
  // copy shares them; only `status` differs. For `underWay` nothing is added after the first step,
  // so the second is left waiting.
  const decided = (one: Approval, status: Status, approver: string): Approval => {
    const [first, second] = one.steps as [Step, Step]
    const time = one.startTime + 5 * HOUR
    const comment = status === rejected ? lacking : time % 2 ? '' : fine
    first.decisions.push({ memberId: approver, result: status === rejected ? 0 : 1, time, comment })
    if (status === rejected) return { ...one, status }
    second.isReached = true
    if (status === revoked)
      second.decisions.push({
        memberId: one.starterId,
        result: revoked,
        time: time + HOUR,
        comment: '',
      })
    if (status === agreed) {
      // The signatures follow an hour apart. With a start at 9:00 the first step is decided at
      // 14:00, and the six sign from 14:00 to 19:00.
      for (const [place, memberId] of second.candidates.entries())
        second.decisions.push({ memberId, result: agreed, time: time + place * HOUR, comment: '' })
      one.steps[2]!.isReached = true
    }
    return { ...one, status }
  }
  // The order matters, as it is dealt out by position: of the thirteen requests, places 0, 5 and
  // 10 are agreed and places 3 and 8 are still under way. The second use below takes each status
  // once, for requests that `member-1` started.
  const results = [agreed, rejected, agreed, underWay, revoked] as const
  return [
    approval('course-11_1', 'member-6', 1),
    approval('course-18_1', 'member-13', 3),
    approval('class-3_2', 'member-11', 5),
    { ...approval('course-14_1', 'member-1', 2), steps: asked('member-1') },
    ...Array.from({ length: 13 }, (_, place) =>
      decided(
        approval(`course-${place + 2}_1`, 'member-6', 8 + place * 6),
        results[place % results.length]!,
        'member-1',
      ),
    ),
    ...results.map((status, place) =>
      decided(
        approval(place === 2 ? 'class-6_2' : `course-${place + 20}_1`, 'member-1', 11 + place * 9),
        status,
        'member-4',
      ),
    ),
  ]

  // Takes the starter out of the candidates, so that nobody is asked about their own request.
  // Being a declaration, it can be called from the return above it.
  function asked(starterId: string): Step[] {
    const { steps } = approval('', starterId, 0)
    const others = ({ candidates }: Step) => candidates.filter((id) => id !== starterId)
    return steps.map((one) => ({ ...one, candidates: others(one) }))
  }
}

/**
 * The id has to belong to a known member: otherwise the result is undefined despite its type, and
 * reading a field of it throws.
 */
const personOf = ({ state }: Ask, id: string) => state.account.members.find((one) => one.id === id)!

/**
 * Steps are reached in order, so the last one reached is the open one. A request that has ended
 * has none, whatever its steps say.
 */
const openStep = ({ status, steps }: Approval) =>
  status === underWay ? steps.findLast(({ isReached }) => isReached) : undefined

const decidedBy = ({ decisions }: Step, id: string) =>
  decisions.some(({ memberId }) => memberId === id)

/** The step at which a request waits for somebody. */
function taskOf(one: Approval, memberId: string): Step | undefined {
  const step = openStep(one)
  // Where all have to sign, a member who has signed is no longer asked, though the step stays open
  // for the others.
  return step?.candidates.includes(memberId) && !decidedBy(step, memberId) ? step : undefined
}

export const approvalsFor = ({ member: { id }, state }: MemberAsk): Approval[] =>
  state.message.approvals.filter((one) => taskOf(one, id))

const LISTS: Partial<Record<string, (one: Approval, id: string) => boolean>> = {
  unApproved: (one, id) => Boolean(taskOf(one, id)),
  // The starter is left out because `revoke` records their withdrawal as a decision; without this,
  // their own revoked requests would appear here.
  approved: (one, id) => one.starterId !== id && one.steps.some((step) => decidedBy(step, id)),
  // The key is compared with the `type` of the query as it is spelled, so it can't be changed on
  // this side alone.
  orginal: (one, id) => one.starterId === id,
}

function list(ask: MemberAsk) {
  const { userId, type } = required(ask.query, 'page', 'pageSize', 'userId', 'type')
  if (userId !== ask.member.id) throw new Fault("another member's approvals")
  const belongs = LISTS[type]
  if (!belongs) throw new Fault(`approvals of the type "${type}"`)
  const rows = ask.state.message.approvals
    .filter((one) => belongs(one, userId))
    .map(({ id, businessId, starterId, startTime, status }) => ({
      id,
      businessId,
      originator: personOf(ask, starterId).fullName,
      startTime,
      createTime: startTime,
      status: type === 'unApproved' ? waiting : status,
    }))
  return paged(rows, ask.query)
}

/**
 * Finds a request for its starter or for a candidate of any step, even one not reached yet. An
 * unknown id and a request of others end in the same 404.
 */
function find(ask: MemberAsk, id?: string): Approval {
  const found = ask.state.message.approvals.find((one) => one.id === id)
  const { id: own } = ask.member
  const isConcerned =
    found?.starterId === own || found?.steps.some(({ candidates }) => candidates.includes(own))
  if (!found || !isConcerned) throw new Refusal(404, 'no such approval', 404)
  return found
}

function detail(ask: MemberAsk) {
  // For a step not reached yet the reply carries null as `taskId`, so a client learns the id that
  // `operate` demands only when the step's turn has come.
  const { businessId, starterId, startTime, status, steps } = find(ask, ask.params.id)
  const starter = personOf(ask, starterId)
  return {
    businessId,
    status,
    startUser: starter.fullName,
    startTime,
    startUserDepartmentName: starter.organization.name,
    taskListLength: steps.filter(({ isReached }) => isReached).length,
    nodes: steps.map(({ id, name, type, organization, candidates, isReached, decisions }) => ({
      name,
      type,
      nodeOrganizationName: organization,
      candidateList: candidates,
      candidateListNames: candidates.map((one) => personOf(ask, one).fullName).join('、'),
      taskId: isReached ? id : null,
      userCurrent: decisions.map(({ memberId, result, time, comment }) => ({
        userName: personOf(ask, memberId).fullName,
        organizationName: personOf(ask, memberId).organization.name,
        confirmResult: result,
        confirmTime: time,
        comment,
      })),
    })),
  }
}

const changed = () => new Refusal(60301, 'decided already')

/**
 * Expects the new decision to be in `step` already. When the sixth of six signs, the third step is
 * reached; it has no candidates, so the call repeats for it, finds no further step and sets the
 * request to `agreed`.
 */
function advance(one: Approval, step: Step): void {
  // Comes before the count: a single rejection ends the request even where all have to sign.
  if (step.decisions.some(({ result }) => result === rejected)) {
    one.status = rejected
    return
  }
  // Counting is enough, because `taskOf` lets each candidate decide only once. With six
  // candidates, the first five signatures stop here.
  if (step.type === 1 && step.decisions.length < step.candidates.length) return
  const next = one.steps[one.steps.indexOf(step) + 1]
  if (!next) {
    one.status = agreed
    return
  }
  next.isReached = true
  // Nobody is left to ask.
  if (!next.candidates.length) advance(one, next)
}

function operate(ask: MemberAsk) {
  const { id, taskId, status } = required(ask.query, 'id', 'taskId', 'status')
  if (status !== '0' && status !== '1') throw new Fault(`a decision "${status}"`)
  const comment = ask.query.comment ?? ''
  if (comment.length > 100) throw new Fault('an opinion of more than 100 characters')
  const one = find(ask, id)
  const step = taskOf(one, ask.member.id)
  // Covers a request that has ended, a step that somebody else has decided and an outdated task id
  // alike.
  if (!step || step.id !== taskId) throw changed()
  const result = status === '1' ? agreed : rejected
  step.decisions.push({ memberId: ask.member.id, result, time: ask.now, comment })
  advance(one, step)
  return {}
}

function revoke(ask: MemberAsk) {
  const one = find(ask, required(ask.query, 'id').id)
  if (one.starterId !== ask.member.id) throw new Fault("a request of somebody else's")
  // Also guarantees an open step for the line that records the withdrawal, since the first step
  // counts as reached from the start.
  if (one.status !== underWay) throw changed()
  const { id: memberId } = ask.member
  // Must come before the change of status: `openStep` finds nothing once the request is no longer
  // `underWay`.
  openStep(one)!.decisions.push({ memberId, result: revoked, time: ask.now, comment: '' })
  one.status = revoked
  return {}
}

function approvers(ask: MemberAsk) {
  const ids = required(ask.body, 'ids').ids.split(',')
  // Keeps the order and any duplicates of the list sent. One unknown id makes the whole call fail.
  return ids.map((id) => {
    const { fullName, headPortraitPath, companyOrganization } = personOf(ask, id)
    return {
      id,
      fullName,
      memberDetail: { headPortraitPath },
      organization: { companyName: companyOrganization.name },
    }
  })
}

const api = '/api/v1'

export const approvalRoutes: Route[] = [
  member('GET', `${api}/system/student-approved-record-like`, list),
  member('GET', `${api}/system/approved-record-detail/:id`, detail),
  member('GET', `${api}/system/approval-template/operate`, operate),
  member('GET', `${api}/system/approval-template/revoke`, revoke),
  member('POST', `${api}/system/approval-template/find-member-ids`, approvers),
  member('GET', `${api}/workflow/ifExistTask`, (ask) => {
    const { taskId } = required(ask.query, 'taskId')
    // False as well for a real task that is decided already or belongs to somebody else.
    return ask.state.message.approvals.some((one) => taskOf(one, ask.member.id)?.id === taskId)
  }),
]
