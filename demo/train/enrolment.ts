/*
 * Lets a member read about a class, enrol in it and report in once there. Each handler gets an
 * ask, looks the class up with classOf or openClass, and works on the rows of
 * ask.state.train.students, which the handlers share. Enrolling leaves a row with status 1 or 2,
 * and reporting in needs status 2 on that row, so enrolment has to come first. Both throw their
 * refusals before they write, so a refused request leaves the rows as they were.
 */
import { type MemberAsk, type Route, Fault, member } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { classOf, codes, openClass, refuse, studentOf } from './records'

/** The class as anybody may read it. */
function basic(ask: MemberAsk) {
  const found = classOf(ask, ask.params.id)
  // Takes the four enrolment fields out, so that the rest can be spread into the answer without
  // them.
  const {
    registerStartTime: _,
    registerEndTime: __,
    places: ___,
    lateAfter: ____,
    ...shown
  } = found
  // Only rows with status 2 count here; a wish that waits with status 1 is in neither number.
  const students = ask.state.train.students.filter(
    ({ classId, status }) => classId === found.id && status === 2,
  )
  return {
    ...shown,
    implementOrganization: { name: '学习发展部' },
    classTopics: found.topics,
    reportCount: students.length,
    reportStudentCount: students.filter(({ isReport }) => isReport === 2).length,
  }
}

/** What somebody has to know who wants to join. */
function front(ask: MemberAsk) {
  const { id, registerStartTime, registerEndTime, isReasonRequired, isReviewed, places } = classOf(
    ask,
    ask.params.id,
  )
  return {
    id,
    registerStartTime,
    registerEndTime,
    registerReasonRequired: isReasonRequired ? 1 : 0,
    needAudit: isReviewed ? 1 : 0,
    places,
    currentTime: ask.now,
  }
}

function check(ask: MemberAsk) {
  const { id, registerStartTime } = classOf(ask, ask.params.id)
  return { classStudent: studentOf(ask, id) ?? null, registerStartTime, currentTime: ask.now }
}

/** Nothing for whoever has not enrolled. */
function membership(ask: MemberAsk) {
  const { classId } = required(ask.query, 'classId', 'memberId')
  return studentOf(ask, classOf(ask, classId).id)
}

/**
 * Order of the checks decides which refusal somebody gets when several apply: being in already
 * comes before the dates, the dates before the reason, and the reason before the places.
 */
function enrol(ask: MemberAsk) {
  const { classId } = required(ask.body, 'classId')
  const { registerReason = '' } = ask.body
  if (registerReason.length > 200) throw new Fault('a reason of more than 200 characters')
  const { students } = ask.state.train
  const found = openClass(ask, classId)
  const known = studentOf(ask, classId)
  // A row with status 3 may try again; with any other status the member is in or waiting.
  if (known && known.status !== 3) throw refuse(codes.alreadyIn)
  // Without a start or an end the window is open on that side. Both bounds belong to it: at
  // exactly registerEndTime enrolling still works.
  if (ask.now < (found.registerStartTime ?? 0)) throw refuse(codes.enrolmentSoon)
  if (ask.now > (found.registerEndTime ?? Infinity)) throw refuse(codes.enrolmentOver)
  if (found.isReasonRequired && !registerReason.trim()) throw refuse(codes.reasonMissing)
  // Wishes with status 1 take no place. With 30 places, 29 passed rows let one more in and 30
  // don't.
  const passed = students.filter((one) => one.classId === classId && one.status === 2)
  if (passed.length >= found.places) throw refuse(codes.full)
  const status = found.isReviewed ? 1 : 2
  const wish = { status, registerReason, auditReason: '', createTime: ask.now } as const
  // The old row is written over rather than joined by a second one, so it keeps its id and the
  // member has one row in the class.
  if (known) return Object.assign(known, wish)
  const { id: memberId } = ask.member
  const created = {
    id: `student-${classId}-${memberId}`,
    classId,
    memberId,
    sourceType: 1 as const,
    isReport: null,
    reportTime: null,
    groupId: null,
    ...wish,
  }
  students.push(created)
  return created
}

function reportIn(ask: MemberAsk) {
  const { classId } = required(ask.body, 'classId')
  const found = openClass(ask, classId)
  const own = studentOf(ask, classId)
  // Somebody without a row ends here too, as the status is then undefined.
  if (own?.status !== 2) throw refuse(codes.noTrainee)
  if (own.isReport === 2) throw refuse(codes.reported)
  // The class itself must have isReport 2, whatever its dates say. On the student's row the same
  // number means having reported in.
  if (found.isReport !== 2 || ask.now < (found.reportStartTime ?? 0)) throw refuse(codes.reportSoon)
  if (ask.now > (found.reportEndTime ?? Infinity)) throw refuse(codes.reportOver)
  Object.assign(own, { isReport: 2, reportTime: ask.now })
  return 1
}

const api = '/api/v1/training'

/**
 * The lists of teachers and lecturers answer an id without an entry with an empty array.
 */
export const enrolmentRoutes: Route[] = [
  member('GET', `${api}/student/class-info/admin/basic/:id`, basic),
  member('GET', `${api}/student/class-info/front/:id`, front),
  member('GET', `${api}/student/class-info/front-check/:id`, check),
  member('GET', `${api}/student/class-info/student-plus-check/:id`, (ask) => ({
    classStudent: studentOf(ask, classOf(ask, ask.params.id).id) ?? null,
  })),
  member(
    'GET',
    `${api}/student/class-info/teachers/:id`,
    ({ params, state }) => state.train.teachers[params.id!] ?? [],
  ),
  member(
    'GET',
    `${api}/student/lecture-activity/lecture/:id`,
    ({ params, state }) => state.train.lecturers[params.id!] ?? [],
  ),
  member('GET', `${api}/student/class-student/getAuditInfo`, membership),
  member('POST', `${api}/student/class-student/register`, enrol),
  member('POST', `${api}/student/class-student/is-report`, reportIn),
  // Whoever heads no class gets an empty answer.
  member('GET', `${api}/class-teacher/is-teacher`, ({ member: { id }, state }) =>
    Object.values(state.train.teachers).some((ids) => ids.includes(id))
      ? { id: `teacher-${id}` }
      : undefined,
  ),
]
