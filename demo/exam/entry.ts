/*
 * Serves what a member sees and does before sitting an exam: listing exams, showing one with the
 * member's own results, signing up, checking codes and asking for another attempt. What the
 * organisers set comes from the plan, what the member has done from the standing that standingOf
 * gives for the pair. signUp, cancelSignUp and checkCode write to that standing, and mayBegin
 * reads the sign-up and the attempts from it before a new attempt opens. Attempt counts, pass
 * status and top score rest on submitted attempts only.
 */
import { type MemberAsk, type Route, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { type Standing, isRunning, planOf, standingOf } from './attempts'
import type { Plan } from './plans'

const finished = ({ attempts }: Standing) => attempts.filter(({ submitTime }) => submitTime)

/**
 * Statuses 7, 6, 7 give 0, and 7, 7 give 1: a single 6 decides. Null means nothing has been judged
 * yet, so callers must compare with === 0, as a falsy test would mix up the two.
 */
const passStatus = (standing: Standing) => {
  const judged = finished(standing).filter(({ status }) => status === 6 || status === 7)
  if (!judged.length) return null
  return judged.some(({ status }) => status === 6) ? 0 : 1
}

/**
 * With a limit of 3, two submitted attempts leave one. An attempt still running is not counted.
 */
const hasAttemptsLeft = ({ allowExamTimes }: Plan, standing: Standing) =>
  allowExamTimes === 0 || finished(standing).length < allowExamTimes

export function userRecord(ask: MemberAsk) {
  const plan = planOf(ask, ask.params.id)
  const standing = standingOf(ask, plan, ask.member.id)
  // The last attempt, submitted or not; it need not be the one with the top score.
  const latest = standing.attempts.at(-1)
  // Attempts without a score are dropped before the subtraction. The sort is stable, so of equal
  // scores the earlier attempt wins.
  const best = finished(standing)
    .filter(({ score }) => score !== null)
    .toSorted((one, other) => other.score! - one.score!)[0]
  // The two codes stay out of the reply, which only tells by 1 or 0 whether each is set.
  const { paper: _paper, accessSecret, personalCode, seeds: _seeds, signedUp: _, ...shown } = plan
  return {
    ...shown,
    isShowAnswerImmed: plan.paperViewRule,
    isSetAccessSecret: accessSecret ? 1 : 0,
    isSetPersonalCode: personalCode ? 1 : 0,
    examedTimes: finished(standing).length,
    examRegist: { passStatus: passStatus(standing), topScore: best?.score ?? null },
    signUp: standing.signUp,
    examRecord: {
      id: latest?.id ?? null,
      status: latest?.status ?? null,
      startTime: latest?.startTime ?? null,
      submitTime: latest?.submitTime ?? null,
      isReset: latest?.isReset ?? 0,
      score: latest?.score ?? null,
      topScoreRecordId: best?.id ?? null,
      currentTime: ask.now,
    },
  }
}

/** Of all exams, those in progress, those to come or those that are over. */
function list(ask: MemberAsk) {
  const { query, state, now } = ask
  const { searchStatus } = required(query, 'page', 'pageSize', 'searchStatus', 'clientType')
  // searchStatus is the index: 0 all, 1 in progress, 2 to come, 3 over. A value such as "4" finds
  // no filter and is refused below.
  const isListed = [
    () => true,
    ({ startTime, endTime }: Plan) => startTime <= now && now <= endTime,
    ({ startTime }: Plan) => startTime > now,
    ({ endTime }: Plan) => endTime < now,
  ][Number(searchStatus)]
  if (!isListed) throw new Refusal(90001, `searchStatus ${searchStatus}`)
  // Exams of courses and training classes have another sourceType and do not show up here.
  const items = state.exam.plans
    .filter((plan) => plan.sourceType === 1 && isListed(plan))
    .map((plan) => {
      const { id, name, joinNumber, credit, startTime, endTime, coverIdPath } = plan
      const examedTimes = finished(standingOf(ask, plan, ask.member.id)).length
      return { id, name, joinNumber, credit, startTime, endTime, coverIdPath, examedTimes }
    })
  return paged(items, query)
}

function records(ask: MemberAsk) {
  const { examId } = required(ask.query, 'examId', 'page', 'pageSize')
  // An unknown exam gives an empty page instead of a refusal.
  const plan = ask.state.exam.plans.find(({ id }) => id === examId)
  const attempts = plan ? standingOf(ask, plan, ask.member.id).attempts : []
  // Newest first. toReversed makes a copy, since other code relies on the latest attempt being
  // last.
  const items = attempts.toReversed().map(({ id, startTime, submitTime, status, score }) => ({
    id,
    startTime,
    submitTime,
    status,
    score,
  }))
  return paged(items, ask.query)
}

function signUp(ask: MemberAsk) {
  const { examId } = required(ask.body, 'examId', 'organizationId')
  const plan = planOf(ask, examId)
  const standing = standingOf(ask, plan, ask.member.id)
  const { applicantStartTime, applicantEndTime } = plan
  // A missing bound counts as 0: without a start any time is late enough, but without an end every
  // time is too late and gives 30403.
  if (ask.now < (applicantStartTime ?? 0)) throw new Refusal(30402)
  if (ask.now > (applicantEndTime ?? 0)) throw new Refusal(30403)
  // Status 4 is a cancelled sign-up and may be replaced; one that waits, is approved or was
  // rejected may not.
  if (standing.signUp && standing.signUp.status !== 4) throw new Refusal(30404)
  if (plan.needFillOutInfo) required(ask.body, 'phoneNumber', 'email')
  const status = plan.applicantNeedAudit ? 1 : 2
  // id and status come after the body, so fields of the same name in the request cannot replace
  // them.
  standing.signUp = { ...ask.body, id: `sign-${examId}-${ask.member.id}`, status }
  return { id: standing.signUp.id }
}

function cancelSignUp({ params, member: { id }, state }: MemberAsk) {
  // The space ends the id in the key; without it member-1 would also match the standings of
  // member-12.
  const own = [...state.exam.standings].find(
    ([key, standing]) => key.startsWith(`${id} `) && standing.signUp?.id === params.id,
  )
  if (!own) throw new Refusal(30413)
  own[1].signUp!.status = 4
  return {}
}

/** 1: right. 2: wrong access code. 3: wrong personal code. 4: both wrong. 5: no attempts left. */
function checkCode(ask: MemberAsk) {
  const { examId, needCheckPersonalCode } = required(ask.body, 'examId', 'needCheckPersonalCode')
  const plan = planOf(ask, examId)
  const standing = standingOf(ask, plan, ask.member.id)
  // Someone whose latest attempt is still running may come back in, whatever the count says.
  if (!isRunning(standing.attempts.at(-1)) && !hasAttemptsLeft(plan, standing)) return { type: 5 }
  const isAccessWrong = ask.body.accessSecret !== plan.accessSecret
  const isPersonalWrong =
    needCheckPersonalCode === '1' && ask.body.personalCode !== plan.personalCode
  if (isAccessWrong) return { type: isPersonalWrong ? 4 : 2 }
  if (isPersonalWrong) return { type: 3 }
  standing.isLetIn = true
  return { type: 1 }
}

function canRepeat(ask: MemberAsk) {
  // Looks at the count alone; period, sign-up and an earlier pass are left to mayBegin.
  const plan = planOf(ask, required(ask.body, 'examId').examId)
  const standing = standingOf(ask, plan, ask.member.id)
  return { canRepeat: hasAttemptsLeft(plan, standing) }
}

/** Opens the door to a new attempt, or says why it stays closed. */
export function mayBegin(ask: MemberAsk, plan: Plan, standing: Standing): void {
  // The first check that fails decides the code, so a withdrawn exam without a paper gives 30136,
  // not 30123.
  if (plan.status === 1) throw new Refusal(30136)
  if (!plan.paperClass) throw new Refusal(30123)
  if (ask.now < plan.startTime) throw new Refusal(30137)
  if (ask.now > plan.endTime) throw new Refusal(30138)
  if (plan.needApplicant && standing.signUp?.status !== 2) throw new Refusal(30413)
  if (!hasAttemptsLeft(plan, standing)) throw new Refusal(30141)
  // Without isRepeat only a pass closes the exam; a null or 1 from passStatus lets the member try
  // again.
  if (!plan.isRepeat && passStatus(standing) === 0) throw new Refusal(30146)
}

export { passStatus }

const api = '/api/v1/exam'

export const entryRoutes: Route[] = [
  member('GET', `${api}/exam/front/activity-list`, list),
  member('GET', `${api}/exam/front/user-record/:id`, userRecord),
  member('GET', `${api}/exam-record/front/page`, records),
  member('POST', `${api}/sign-auth`, signUp),
  member('PUT', `${api}/sign-auth/cancel-sign/:id`, cancelSignUp),
  member('POST', `${api}/exam/front/check-code`, checkCode),
  member('POST', `${api}/exam/front/valiate-exam`, canRepeat),
]
