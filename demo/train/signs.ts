/*
 * Serves a member's view of the sign-ins of a class: listing and counting them, signing in and
 * asking for leave. The handlers first check the class or the ownership of a row, then read
 * sign-ins and details from `state.train`. A detail row is created when a member first signs in or
 * asks for leave, so until then a missing row stands for status 3. Whether a sign-in is to come,
 * running or over isn't stored but worked out from `ask.now`.
 */
import { type MemberAsk, type Route, Fault, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import {
  type ClassSign,
  type SignDetail,
  MINUTE,
  classOf,
  codes,
  idsIn,
  openClass,
  refuse,
  studentOf,
  within,
} from './records'

/** A code counts for as long as a head teacher's phone shows it. */
const CODE_LIFE = MINUTE

const detailOf = ({ state }: MemberAsk, signId: string, memberId: string) =>
  state.train.signDetails.find((one) => one.signId === signId && one.memberId === memberId)

/**
 * Finds the member's row or adds a fresh one to the state at once. Call it after the checks, or a
 * refused request leaves a row behind. The result is the stored object, so callers change the
 * state through it.
 */
export function openDetail(ask: MemberAsk, signId: string, memberId: string): SignDetail {
  const known = detailOf(ask, signId, memberId)
  if (known) return known
  const created: SignDetail = {
    id: `detail-${signId}-${memberId}`,
    signId,
    memberId,
    status: 3,
    signTime: null,
    leaveStatus: 0,
    leaveReason: '',
    leaveTime: null,
    refuseReason: '',
  }
  ask.state.train.signDetails.push(created)
  return created
}

export function signOf({ state }: MemberAsk, id: string | undefined): ClassSign {
  const found = state.train.signs.find((one) => one.id === id)
  if (!found) throw refuse(codes.signUnknown)
  return found
}

/** 1 to come, 2 running, 3 over. */
export const phaseOf = ({ startTime, endTime }: ClassSign, now: number) => {
  // Both ends belong to the running phase: at exactly `startTime` or `endTime` the result is 2.
  if (now < startTime) return 1
  return now > endTime ? 3 : 2
}

const signsOf = ({ state }: MemberAsk, classId: string) =>
  state.train.signs
    .filter((one) => one.classId === classId)
    .toSorted((one, other) => one.startTime - other.startTime)

/**
 * `studentCount` is the number of passed trainees in the class, not of those who signed in. The
 * detail is that of the member asking.
 */
const shown = (ask: MemberAsk, one: ClassSign) => ({
  ...one,
  status: phaseOf(one, ask.now),
  studentCount: ask.state.train.students.filter(
    ({ classId, status }) => classId === one.classId && status === 2,
  ).length,
  classSignDetail: detailOf(ask, one.id, ask.member.id) ?? null,
})

const inPhase = (phase: number) => (ask: MemberAsk) => {
  const { classId } = required(ask.query, 'classId', 'page', 'pageSize')
  const found = signsOf(ask, within(ask, classId)).filter((one) => phaseOf(one, ask.now) === phase)
  return paged(
    found.map((one) => shown(ask, one)),
    ask.query,
  )
}

/** What runs stands first, then what is to come, and what is over at the end. */
const PLACES = [0, 1, 0, 2]
/**
 * `PLACES` is indexed by phase, which starts at 1, so its first entry is a filler.
 */
const byPhase = (now: number) => (one: ClassSign, other: ClassSign) => {
  const [place, next] = [one, other].map((each) => PLACES[phaseOf(each, now)]!) as [number, number]
  if (place !== next) return place - next
  // What is over runs backwards, latest first. With starts at 09:00 and 13:00 the difference of -4
  // hours turns into +4, and 13:00 goes ahead.
  return (one.startTime - other.startTime) * (place === 2 ? -1 : 1)
}

/** `signStatus` keeps those in which the member has that state; `startTime` and `endTime` those that begin between. */
function list(ask: MemberAsk) {
  const { classId } = required(ask.query, 'classId', 'page', 'pageSize')
  const { signStatus, startTime, endTime } = ask.query
  // The filters run before `paged`, so pages are cut from the matches. Status 3 also finds
  // sign-ins without a row, and an empty bound leaves that side open.
  const found = signsOf(ask, within(ask, classId))
    .toSorted(byPhase(ask.now))
    .map((one) => shown(ask, one))
    .filter(
      ({ classSignDetail }) => !signStatus || Number(signStatus) === (classSignDetail?.status ?? 3),
    )
    .filter((one) => one.startTime >= Number(startTime || 0))
    .filter((one) => one.startTime <= Number(endTime || Infinity))
  return paged(found, ask.query)
}

function counts(ask: MemberAsk) {
  const classId = within(ask, required(ask.query, 'classId').classId)
  // A state that doesn't occur has no key rather than 0: one sign-in on time and two without a row
  // give 1 under key 1 and 2 under key 3.
  const result: Record<number, number> = {}
  for (const { id } of signsOf(ask, classId)) {
    const status = detailOf(ask, id, ask.member.id)?.status ?? 3
    result[status] = (result[status] ?? 0) + 1
  }
  return result
}

function signIn(ask: MemberAsk) {
  const { classId, timeStamp = '' } = required(ask.body, 'classId') as Record<string, string> & {
    classId: string
  }
  const one = signOf(ask, ask.params.id)
  if (one.classId !== classId) throw refuse(codes.signUnknown)
  const { lateAfter } = openClass(ask, classId)
  if (studentOf(ask, classId)?.status !== 2) throw refuse(codes.noTrainee)
  // A missing `timeStamp` becomes 0 and so counts as expired. A code exactly one minute old still
  // passes.
  if (ask.now - Number(timeStamp || 0) > CODE_LIFE) throw refuse(codes.codeExpired)
  const phase = phaseOf(one, ask.now)
  if (phase === 1) throw refuse(codes.signSoon)
  if (phase === 3) throw refuse(codes.signOver)
  const detail = openDetail(ask, one.id, ask.member.id)
  // The row may exist already from a request for leave. It has no `signTime` then, so the member
  // can still sign in, and the status is overwritten.
  if (detail.signTime) throw refuse(codes.signed)
  const isLate = ask.now - one.startTime > lateAfter * MINUTE
  Object.assign(detail, { status: isLate ? 2 : 1, signTime: ask.now })
  return { ...detail, classSign: one }
}

function state(ask: MemberAsk) {
  const found = ask.state.train.signDetails.find(({ id }) => id === ask.params.id)
  // Somebody else's row gets the same answer as an unknown id, so the reply doesn't reveal that it
  // exists.
  if (!found || found.memberId !== ask.member.id) throw refuse(codes.signUnknown)
  const classSign = signOf(ask, found.signId)
  return { ...found, classStatus: classOf(ask, classSign.classId).status, classSign }
}

/** One leave for several sign-ins: `signIds`, joined by commas. */
function askLeave(ask: MemberAsk) {
  const { classId, reason, startTime, endTime } = required(
    ask.body,
    'classId',
    'reason',
    'startTime',
    'endTime',
  )
  openClass(ask, classId)
  if (studentOf(ask, classId)?.status !== 2) throw refuse(codes.noTrainee)
  if (Number(endTime) <= Number(startTime)) throw new Fault('a leave that ends before it begins')
  if (reason.length > 200) throw new Fault('a reason of more than 200 characters')
  const chosen = idsIn(ask.body.signIds).map((id) => signOf(ask, id))
  // All chosen sign-ins are checked before the loop below writes the first one; otherwise a late
  // failure would leave half the leave entered.
  for (const one of chosen) {
    // Just the start has to lie within the leave, bounds included: a sign-in from 08:30 to 09:30
    // fits a leave from 08:30 to 09:00.
    const isOutside = one.startTime < Number(startTime) || one.startTime > Number(endTime)
    if (one.classId !== classId || isOutside) throw new Fault(`a leave without ${one.id}`)
    if (phaseOf(one, ask.now) === 3) throw refuse(codes.signOver)
    if (detailOf(ask, one.id, ask.member.id)?.signTime) throw refuse(codes.signed)
  }
  for (const { id } of chosen)
    Object.assign(openDetail(ask, id, ask.member.id), {
      leaveStatus: 1,
      leaveReason: reason,
      leaveTime: ask.now,
      refuseReason: '',
    })
  return {}
}

const api = '/api/v1/training'

/**
 * In the last route `:id` is a class, not a sign-in, and the answer is the bare number of minutes.
 */
export const signRoutes: Route[] = [
  member('GET', `${api}/class-sign/processing-sign`, inPhase(2)),
  member('GET', `${api}/class-sign/soon-sign`, inPhase(1)),
  member('GET', `${api}/student/class-sign/list`, list),
  member('GET', `${api}/student/class-sign-detail/class-student-sign-group`, counts),
  member('GET', `${api}/student/class-sign-detail/get-sign-detail/:id`, state),
  member('POST', `${api}/student/class-sign-detail/sign/:id`, signIn),
  member('POST', `${api}/student/class-sign-detail/batche-student-leave`, askLeave),
  member(
    'GET',
    `${api}/student/class-sign/time/:id`,
    (ask) => classOf(ask, ask.params.id).lateAfter,
  ),
]
