/*
 * Answers the member's own lists of exams, questionnaires, live sessions, uploads, classes and
 * external activities, and the few actions on them. A list handler takes rows from fixed data or
 * `ask.state`, keeps those that belong to the asking member, shapes them and cuts out one page
 * with `paged`. The actions write to the same state, so the next list shows their effect. The
 * learner, member-1, gets many rows by default, while other members mostly see what they have left
 * a trace in.
 */
import { externalsAt } from '../activity/externals'
import { createMembers } from '../company/members'
import { planOf, standingOf } from '../exam/attempts'
import { userRecord } from '../exam/entry'
import type { Plan } from '../exam/plans'
import { papers } from '../exam/questions'
import { type MemberAsk, type Route, Fault, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { knowledge } from '../knowledge/items'
import { type Session, statusOf } from '../live/sessions'
import { questionnaires } from '../research/questionnaires'
import { CLOSED, classOf } from '../train/records'

const isLearner = ({ member: { id } }: MemberAsk) => id === 'member-1'
/**
 * Expects rows sorted newest first, so that reversing them gives the oldest first. It must run
 * before `paged`, or only the rows within one page would change places.
 */
const turned = <T>(rows: T[], query: Record<string, string>) =>
  query.timeOrder === 'asc' ? rows.toReversed() : rows

/** 1 to be taken, 2 to come, 3 sign-up in review, 4 done, 5 in progress. */
function examState(ask: MemberAsk, plan: Plan): number {
  const { attempts, signUp } = standingOf(ask, plan, ask.member.id)
  // The order of the checks decides. A sign-up in review wins over attempts, and attempts win over
  // the dates, so an exam that was taken stays 4 after its end.
  if (signUp?.status === 1) return 3
  // Only the last attempt counts. If it was reset, the check falls through to the next line and
  // the exam shows as 4.
  if (attempts.at(-1)?.status === 2 && !attempts.at(-1)?.isReset) return 5
  if (attempts.length) return 4
  if (plan.startTime > ask.now) return 2
  // 0 stands for an exam that ended without an attempt, and `exams` drops it. With a start of 100
  // and an end of 200, the time 150 gives 1 and 250 gives 0.
  return plan.endTime > ask.now ? 1 : 0
}

const isListed = ({ id, sourceType, status }: Plan) =>
  sourceType === 1 && status === 0 && !id.startsWith('exam-answers')

function exams(ask: MemberAsk) {
  const { status, type, orderBy } = required(ask.query, 'page', 'pageSize', 'orderBy') as Record<
    string,
    string
  >
  // The first filter on `examState` removes state 0, the second applies the wanted status. An
  // `orderBy` of '0' puts the latest start first: for starts 100 and 200 the comparison gives -1 *
  // (100 - 200) = 100, so 200 leads. Another number sorts the earliest first.
  const found = ask.state.exam.plans
    .filter(isListed)
    .filter((plan) => {
      const { attempts, signUp } = standingOf(ask, plan, ask.member.id)
      // The learner sees open exams without doing anything, but one that needs an applicant only
      // after signing up.
      const isInvited = isLearner(ask) && (!plan.needApplicant || signUp)
      // Status 4 is what `cancelSignUp` writes. It hides the exam even if there are attempts.
      return (isInvited || attempts.length || signUp) && signUp?.status !== 4
    })
    .filter((plan) => examState(ask, plan))
    .filter((plan) => !status || examState(ask, plan) === Number(status))
    .filter((plan) => !type || plan.type === Number(type))
    .toSorted((one, other) => (Number(orderBy) ? 1 : -1) * (one.startTime - other.startTime))
  // Paging comes before the shaping, so full records are built for one page only.
  const { items, recordCount } = paged(found, ask.query)
  return {
    recordCount,
    items: items.map((plan) => {
      // The list route has no id among its params, so `userRecord` gets a copy of the ask that
      // carries the plan's id.
      const { coverIdPath: coverId, ...record } = userRecord({ ...ask, params: { id: plan.id } })
      // A question without a score counts as 0: 5, none and 10 make 15.
      const totalScore = papers[plan.paper].reduce((sum, { score }) => sum + (score ?? 0), 0)
      return { ...record, coverId, ...(plan.paperClass && { paperClass: { totalScore } }) }
    }),
  }
}

function cancelSignUp(ask: MemberAsk) {
  const { examId } = required(ask.body, 'examId')
  const { signUp } = standingOf(ask, planOf(ask, examId), ask.member.id)
  // A second cancelling is refused just like a missing sign-up.
  if (!signUp || signUp.status === 4) throw new Refusal(30413)
  signUp.status = 4
  return {}
}

/**
 * The index is the phase worked out in `surveys`. Place 0 is for a questionnaire that ended
 * unanswered; it shows under 'all' but under none of the three named phases.
 */
const PHASES = ['', 'wait-start', 'wait-join', 'finished']

function surveys(ask: MemberAsk) {
  const { status } = required(ask.query, 'page', 'pageSize', 'status')
  if (status !== 'all' && !PHASES.includes(status)) throw new Fault(`questionnaires "${status}"`)
  const rows = questionnaires
    .filter(({ fixedStatus }) => !fixedStatus)
    .flatMap((one) => {
      const own = ask.state.research.records.filter(
        ({ memberId, researchId }) => memberId === ask.member.id && researchId === one.id,
      )
      // Other members need a record of their own, while the learner sees a questionnaire without
      // one.
      if (!isLearner(ask) && !own.length) return []
      const answered = own.some(({ status: state }) => state === 1)
      const isOpen = ask.now <= one.endTime
      // An answer outweighs the dates. Unanswered, with a start of 100 and an end of 200, the time
      // 99 gives 1, both 100 and 200 give 2, and 201 gives 0.
      const phase = answered ? 3 : ask.now < one.startTime ? 1 : isOpen ? 2 : 0
      const { id, name, coverId, startTime, endTime } = one
      return {
        id: `research-${id}`,
        memberId: ask.member.id,
        status: Number(answered),
        phase: PHASES[phase],
        researchQuestionary: { id, name, coverId, startTime, endTime },
      }
    })
    .filter(({ phase }) => status === 'all' || phase === status)
    .toSorted((one, other) => {
      return other.researchQuestionary.startTime - one.researchQuestionary.startTime
    })
  return paged(turned(rows, ask.query), ask.query)
}

const members = createMembers()
/** What the menu calls 1 is 2 on a row, and the other way round. */
const LIVE_FILTER = [0, 2, 1, 3, 4]

/**
 * Makes both live lists: `true` for sessions the member gives, `false` for those watched. The
 * visitors set is keyed by member id, a space and session id.
 */
const lives = (isGiven: boolean) => (ask: MemberAsk) => {
  required(ask.query, 'page', 'pageSize')
  const { id: memberId } = ask.member
  const { revoked } = ask.state.records
  const isOwn = ({ id, lecturerIds }: Session) =>
    isGiven
      ? lecturerIds.includes(memberId) || (memberId === 'member-1' && id === 'live-9')
      : !lecturerIds.includes(memberId) &&
        (isLearner(ask) || ask.state.live.visitors.has(`${memberId} ${id}`))
  const rows = ask.state.live.sessions
    .filter((one) => isOwn(one) && one.fixedStatus !== 4)
    .map((one) => {
      const { id, subject, coverPath, startTime, lecturerIds } = one
      // A revoked session shows 4 whatever its times say. Sessions with a `fixedStatus` of 4 were
      // already dropped above.
      const status = revoked.has(id) ? 4 : statusOf(one, ask.now)
      // Names come in the order of `members`, not in that of `lecturerIds`.
      const names = members.filter((person) => lecturerIds.includes(person.id))
      const lecturerNames = names.map(({ fullName }) => fullName).join('、')
      return {
        id: `${isGiven ? 'given' : 'watched'}-${id}`,
        releaseMemberId: isGiven ? memberId : 'member-4',
        coverPath,
        genseeWebCast: { id, subject, status, startTime, coverPath, lecturerNames },
      }
    })
    .filter(({ genseeWebCast: { status } }) => isGiven || status)
    .filter(({ genseeWebCast: { status } }) => {
      // A missing status or '0' means no filter. A menu value of '1' looks up `LIVE_FILTER[1]` and
      // keeps rows with status 2.
      const wanted = Number(ask.query.status ?? 0)
      return !wanted || status === LIVE_FILTER[wanted]
    })
    .toSorted((one, other) => other.genseeWebCast.startTime - one.genseeWebCast.startTime)
  return paged(turned(rows, ask.query), ask.query)
}

/**
 * Hands out the stored session itself, so what `revoke` and `publish` change on it lasts. The
 * learner also owns live-9, by the same exception as in `lives`.
 */
function ownSession({ params, member: { id }, state }: MemberAsk): Session {
  const found = state.live.sessions.find((one) => one.id === params.id)
  const isOwn = found?.lecturerIds.includes(id) || (id === 'member-1' && params.id === 'live-9')
  if (!found || !isOwn) throw new Fault(`${id} changes ${params.id}`)
  return found
}

function revoke(ask: MemberAsk) {
  const session = ownSession(ask)
  session.fixedStatus = 0
  // This entry makes `lives` report 4, and `publish` has to remove it along with `fixedStatus`.
  ask.state.records.revoked.add(session.id)
  return {}
}

function publish(ask: MemberAsk) {
  const session = ownSession(ask)
  delete session.fixedStatus
  ask.state.records.revoked.delete(session.id)
  return {}
}

function uploads(ask: MemberAsk) {
  required(ask.query, 'page', 'pageSize')
  const { auditStatus } = ask.query
  const rows = knowledge
    .filter(({ id }) => isLearner(ask) && ask.state.records.uploads.has(id))
    .filter((one) => !auditStatus || one.auditStatus === Number(auditStatus))
    .map(({ createTime: uploadTime, ...one }, place) => ({
      ...one,
      uploadTime,
      // One of them came from a colleague.
      uploadMemberId: place === 2 ? one.uploadMember.id : ask.member.id,
    }))
    .toSorted((one, other) => other.uploadTime - one.uploadTime)
  return paged(turned(rows, ask.query), ask.query)
}

function deleteUpload({ params, member: { id }, state }: MemberAsk) {
  // The check of the member comes first, so nobody else's request reaches the delete. `Set.delete`
  // returns false for an absent id, which makes a repeated delete a 404.
  if (id !== 'member-1' || !state.records.uploads.delete(params.id!))
    throw new Refusal(404, 'no such item', 404)
  return {}
}

/** The classes that the member was taken into. */
function classes(ask: MemberAsk) {
  required(ask.query, 'page', 'pageSize')
  const rows = ask.state.train.students
    .filter(({ memberId, status }) => memberId === ask.member.id && status === 2)
    .map(({ id, classId }) => {
      // This `status` is that of the class, whereas the one filtered on above belongs to the
      // student.
      const { className, startTime, endTime, organization, status } = classOf(ask, classId)
      return {
        id,
        graduateStatus: status === CLOSED ? 2 : 1,
        classInfo: { id: classId, className, startTime, endTime, organization },
      }
    })
  return paged(rows, ask.query)
}

function externals(ask: MemberAsk) {
  const { visits } = ask.state.activity
  const found = externalsAt(ask).filter(
    ({ id }) => isLearner(ask) || visits.includes(`${ask.member.id} ${id}`),
  )
  // `place` counts the rows left after the filter. The third has no `releseTime`; the others get
  // one seven days before they begin. Study statuses exist for four places, so a fifth row would
  // carry undefined.
  const rows = found.map(({ id: courseId, name, coverPath, url, beginTime }, place) => ({
    courseId,
    name,
    coverPath,
    url,
    ...(place !== 2 && { releseTime: beginTime - 7 * 86_400_000 }),
    progress: { studyStatus: [1, 0, 0, 2][place] },
  }))
  return paged(rows, ask.query)
}

const api = '/api/v1'
const study = `${api}/course-study`

export const joinedRoutes: Route[] = [
  member('GET', `${api}/exam/exam/front/person-center-list`, exams),
  member('POST', `${api}/exam/sign-auth/cancel-sign-by-exam`, cancelSignUp),
  member('GET', `${api}/exam/research-activity/person-center-list`, surveys),
  member('GET', `${study}/gensee/person-list`, lives(false)),
  member('GET', `${study}/gensee/lecture-gensee`, lives(true)),
  member('PUT', `${study}/gensee/revoke/:id`, revoke),
  member('PUT', `${study}/gensee/publish/:id`, publish),
  member('GET', `${study}/knowledge/person-list`, uploads),
  member('PUT', `${study}/knowledge/logicDel/:id`, deleteUpload),
  member('GET', `${api}/training/student/class-student/front/center-page`, classes),
  member('GET', `${study}/external-activity/member-list`, externals),
]
