/*
 * Lets head teachers run their classes: enrolments, groups, nominations, sign-ins and requests for
 * leave. A handler typically finds a record, goes from it to its class and passes that to led for
 * reading or to changing for writing. The records live in shared lists under ask.state.train and
 * are mostly altered in place. Attendance is worked out by detailsOf, on which the counts, the
 * leave list and the removal of a sign-in rest.
 */
import { type MemberAsk, type Route, Fault, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { personOf } from './people'
import { type ClassStudent, classOf, codes, idsIn, isTeacherOf, openClass, refuse } from './records'
import { openDetail, phaseOf, signOf } from './signs'

/** Only who heads a class sees and changes it here. */
function led(ask: MemberAsk, classId: string | undefined): string {
  // The id comes from the class that was found, so callers get a definite string even from an
  // optional parameter.
  const { id } = classOf(ask, classId)
  if (!isTeacherOf(ask, id)) throw new Refusal(60110, 'not the head teacher', 403)
  return id
}

/**
 * For handlers that write. openClass goes first, so what it refuses is refused before anyone asks
 * who heads the class.
 */
function changing(ask: MemberAsk, classId: string | undefined): string {
  openClass(ask, classId)
  return led(ask, classId)
}

/**
 * A class without an entry in teachers gets an empty list, and of each teacher only the name is
 * shown.
 */
const shownClass = (ask: MemberAsk, id: string) => {
  const { className, status, startTime, endTime, organization } = classOf(ask, id)
  return {
    id,
    className,
    status,
    startTime,
    endTime,
    organization,
    implementOrganization: { name: '学习发展部' },
    teachers: (ask.state.train.teachers[id] ?? []).map((who) => ({
      fullName: personOf(ask, who).fullName,
    })),
  }
}

/**
 * Works on a copy, so the person's data never gets into the stored enrolment.
 */
const shownStudent = (ask: MemberAsk, one: ClassStudent) => {
  const person = personOf(ask, one.memberId)
  return {
    ...one,
    member: person,
    companyName: '青澜集团',
    organizationName: person.organization.name,
  }
}

/**
 * The name filter has to come after shownStudent, because the name belongs to the person and not
 * to the enrolment. Without a fullName in the query everyone stays.
 */
const studentsOf = (ask: MemberAsk, classId: string) =>
  ask.state.train.students
    .filter((one) => one.classId === classId)
    .map((one) => shownStudent(ask, one))
    .filter(({ member: { fullName } }) => fullName.includes(ask.query.fullName ?? ''))

/** All who have enrolled; `status` 2 leaves the trainees of the class. */
function students(ask: MemberAsk) {
  const { classId } = required(ask.query, 'classId', 'page', 'pageSize')
  // A status that is absent, 0 or no number keeps everybody. The stable sort leaves people of
  // equal status in the order of the list.
  const found = studentsOf(ask, led(ask, classId))
    .filter(({ status }) => !Number(ask.query.status) || status === Number(ask.query.status))
    .toSorted((one, other) => one.status - other.status)
  return paged(found, ask.query)
}

function audit(ask: MemberAsk) {
  const { ids, status } = required(ask.body, 'ids', 'status')
  const { auditReason = '' } = ask.body
  if (status !== '2' && status !== '3') throw new Fault(`the decision "${status}"`)
  if (auditReason.length > 100) throw new Fault('a reason of more than 100 characters')
  // A first pass finds every enrolment and checks its class before anything is changed, so an
  // unknown id or a class led by someone else leaves all of them as they were.
  const chosen = idsIn(ids).map((id) => {
    const one = ask.state.train.students.find((each) => each.id === id)
    if (!one) throw refuse(codes.noTrainee)
    changing(ask, one.classId)
    return one
  })
  for (const one of chosen) {
    const { places } = classOf(ask, one.classId)
    // Counted anew for each enrolment, because those admitted a moment ago take up places too.
    // With 20 places and 19 trainees, the first of two gets in and the second is refused. Whoever
    // is a trainee already needs no further place.
    const { length } = ask.state.train.students.filter(
      (each) => each.classId === one.classId && each.status === 2,
    )
    // Who came first is in.
    if (status === '2' && one.status !== 2 && length >= places) throw refuse(codes.full)
    // The reason is written each time, so a decision without one wipes out an earlier reason.
    Object.assign(one, { status: Number(status), auditReason })
  }
  return {}
}

/**
 * Finding a group here includes the check that the asker may change its class, so callers need no
 * check of their own.
 */
const groupOf = (ask: MemberAsk, id: string | undefined) => {
  const found = ask.state.train.groups.find((one) => one.id === id)
  if (!found) throw refuse(codes.noTrainee)
  changing(ask, found.classId)
  return found
}

function addGroup(ask: MemberAsk) {
  const { classId, name } = required(ask.body, 'classId', 'name')
  if (name.length > 30) throw new Fault('a name of more than 30 characters')
  // The length of the list tells apart two groups that are added one after the other within the
  // same millisecond.
  const id = `group-${Date.now()}-${ask.state.train.groups.length}`
  // changing runs while the new entry is being put together, before push, so a refusal adds no
  // group.
  ask.state.train.groups.push({ id, classId: changing(ask, classId), name })
  return { id }
}

function removeGroup(ask: MemberAsk) {
  const { id } = groupOf(ask, ask.params.id)
  const { train } = ask.state
  train.groups = train.groups.filter((one) => one.id !== id)
  // The trainees stay in the class; clearing groupId keeps them from pointing to a group that is
  // gone.
  for (const one of train.students) if (one.groupId === id) one.groupId = null
  return {}
}

function addToGroup(ask: MemberAsk) {
  const { groupId, studentIds } = required(ask.body, 'groupId', 'studentIds')
  const { id, classId } = groupOf(ask, groupId)
  for (const wanted of idsIn(studentIds)) {
    const one = ask.state.train.students.find((each) => each.id === wanted)
    // Covers an unknown id as well as a trainee of another class. As groupOf has checked the
    // group's class, equal classes also prove the right to move this trainee.
    if (one?.classId !== classId) throw refuse(codes.noTrainee)
    one.groupId = id
  }
  return {}
}

function leaveGroup(ask: MemberAsk) {
  const one = ask.state.train.students.find(({ id }) => id === ask.params.id)
  if (!one) throw refuse(codes.noTrainee)
  // The request names no group, so the class to check comes from the enrolment.
  changing(ask, one.classId)
  one.groupId = null
  return {}
}

/**
 * reportNumFinish is the number of students that the nomination names so far, to be set against
 * its reportNum.
 */
const departments = (ask: MemberAsk) => {
  const classId = led(ask, required(ask.query, 'classId').classId)
  return paged(
    ask.state.train.nominations
      .filter((one) => one.classId === classId)
      .map(({ id, organization, reportNum, students: { length } }) => ({
        id,
        organization,
        reportNum,
        reportNumFinish: length,
      })),
    ask.query,
  )
}

function nominees(ask: MemberAsk) {
  const one = ask.state.train.nominations.find(({ id }) => id === ask.query.id)
  if (!one) throw refuse(codes.nominationUnknown)
  led(ask, one.classId)
  // Whoever made the nomination counts as the creator of every entry in it, so one lookup serves
  // them all.
  const { fullName } = personOf(ask, one.memberId)
  return one.students.map(({ id, memberId }) => ({
    id,
    member: personOf(ask, memberId),
    createMember: { fullName },
  }))
}

/** Every trainee of the class has a state in each sign-in. */
function detailsOf(ask: MemberAsk, signId: string | undefined) {
  const { id, classId } = signOf(ask, signId)
  led(ask, classId)
  // Starts from the trainees and not from the stored details, so that those who haven't signed yet
  // are listed too; openDetail supplies the detail for each.
  return ask.state.train.students
    .filter((one) => one.classId === classId && one.status === 2)
    .map(({ memberId }) => {
      const { fullName, headPortraitPath } = personOf(ask, memberId)
      return { ...openDetail(ask, id, memberId), fullName, headPortraitPath }
    })
}

/**
 * Those on time and those late make up signTotalNum: 6 in state 1 and 2 in state 2 give 8.
 * unAuditNum goes by leaveStatus instead, so the people in it are counted under a state as well.
 */
function count(ask: MemberAsk, signId: string | undefined) {
  const details = detailsOf(ask, signId)
  const ofState = (state: number) => details.filter(({ status }) => status === state).length
  // Also true for a class without trainees, since every holds on an empty list. removeSign relies
  // on it through isShow.
  const isUntouched = details.every((one) => !one.signTime && !one.leaveStatus)
  return {
    signId,
    signTotalNum: ofState(1) + ofState(2),
    signNum: ofState(1),
    lateNum: ofState(2),
    signNotNum: ofState(3),
    leaveNum: ofState(4),
    unAuditNum: details.filter(({ leaveStatus }) => leaveStatus === 1).length,
    isShow: isUntouched ? 1 : 0,
  }
}

/**
 * Adding and editing share these checks. The fields are returned only when all have passed, so
 * callers can store them as they are.
 */
function signFields(ask: MemberAsk, classId: string) {
  const { name, startTime, endTime } = required(ask.body, 'name', 'startTime', 'endTime')
  const { place = '' } = ask.body
  // Turned into numbers first, as texts would be compared digit by digit.
  const times = { startTime: Number(startTime), endTime: Number(endTime) }
  const period = classOf(ask, classId)
  if (name.length > 100 || place.length > 100) throw new Fault('more than 100 characters')
  // Equal times are refused too: a sign-in must last some time.
  if (times.endTime <= times.startTime) throw new Fault('a sign-in that ends before it begins')
  // Some classes have no end.
  if (times.startTime < period.startTime || times.endTime > (period.endTime || Infinity))
    throw new Fault('a sign-in outside the class')
  return { name, place, ...times }
}

function addSign(ask: MemberAsk) {
  const classId = changing(ask, required(ask.body, 'classId').classId)
  const id = `sign-new-${ask.state.train.signs.length + 1}`
  // signFields throws before push is reached, so a sign-in with bad fields never gets into the
  // list.
  ask.state.train.signs.push({ id, classId, ...signFields(ask, classId) })
  return { id }
}

function editSign(ask: MemberAsk) {
  const one = signOf(ask, ask.params.id)
  changing(ask, one.classId)
  // Editing is possible only while phaseOf gives 1, measured by the request's own time.
  if (phaseOf(one, ask.now) !== 1) throw refuse(codes.signOver)
  // signFields has checked everything before the record is touched, and as it returns neither id
  // nor classId, both stay as they were.
  return Object.assign(one, signFields(ask, one.classId))
}

function removeSign(ask: MemberAsk) {
  const one = signOf(ask, ask.params.id)
  led(ask, one.classId)
  // Once a trainee has signed or asked for leave, isShow is 0 and the sign-in can't be removed, so
  // no attendance loses the sign-in it belongs to.
  if (!count(ask, one.id).isShow) throw refuse(codes.signed)
  ask.state.train.signs = ask.state.train.signs.filter((each) => each !== one)
  return {}
}

function setStates(ask: MemberAsk) {
  const { ids, status } = required(ask.body, 'ids', 'status')
  for (const id of idsIn(ids)) {
    const one = ask.state.train.signDetails.find((each) => each.id === id)
    if (!one) throw refuse(codes.signUnknown)
    // The ids may come from different sign-ins, so the class is checked for each of them.
    changing(ask, signOf(ask, one.signId).classId)
    const state = Number(status) as 1 | 2 | 3 | 4
    // States 1 and 2 need a time: one already there is kept, so going from on time to late doesn't
    // move it, and otherwise the present time is used. States 3 and 4 clear it, so going back to 1
    // later sets a new one.
    Object.assign(one, { status: state, signTime: state < 3 ? (one.signTime ?? ask.now) : null })
  }
  return {}
}

function leaves(ask: MemberAsk) {
  const { signId } = required(ask.query, 'signId', 'page', 'pageSize')
  // Details without a leaveStatus fall out, as nobody asked for leave there. The phone number is
  // added in this list only; detailsOf doesn't give it.
  const found = detailsOf(ask, signId)
    .filter(({ leaveStatus }) => leaveStatus)
    .map((one) => {
      return { ...one, phoneNumber: personOf(ask, one.memberId).phoneNumber }
    })
    .filter(({ fullName }) => fullName.includes(ask.query.fullName ?? ''))
  return paged(found, ask.query)
}

function decideLeave(ask: MemberAsk) {
  const one = ask.state.train.signDetails.find(({ id }) => id === ask.params.id)
  if (!one) throw refuse(codes.signUnknown)
  changing(ask, signOf(ask, one.signId).classId)
  const { leaveStatus } = required(ask.body, 'leaveStatus')
  // Only a request that still waits, with leaveStatus 1, can be decided, so a second decision is
  // refused.
  if (one.leaveStatus !== 1) throw refuse(codes.signed)
  // An approved leave puts the trainee in state 4, which count reports as leaveNum; otherwise the
  // state becomes 3 and counts under signNotNum.
  const isApproved = leaveStatus === '2'
  Object.assign(one, {
    leaveStatus: Number(leaveStatus),
    status: isApproved ? 4 : 3,
    refuseReason: ask.body.refuseReason ?? '',
  })
  return {}
}

const api = '/api/v1/training'
const sign = `${api}/student/class-sign`
const detail = `${api}/student/class-sign-detail`

/**
 * "batch" also fits the pattern ":id" of the other PUT on the same path and stands before it; keep
 * that order wherever the first match would win.
 */
export const adminRoutes: Route[] = [
  member('GET', `${api}/student/class-info/app-list`, (ask) =>
    paged(
      Object.keys(ask.state.train.teachers)
        .filter((id) => isTeacherOf(ask, id))
        .map((id) => shownClass(ask, id)),
      ask.query,
    ),
  ),
  member('GET', `${api}/student/class-student`, students),
  member('PUT', `${api}/student/class-student/audit`, audit),
  member('PUT', `${api}/student/class-student/report`, (ask) => {
    const { ids, isReport } = required(ask.body, 'ids', 'isReport')
    // Ids without an enrolment are passed over here, whereas audit refuses them.
    for (const one of ask.state.train.students.filter(({ id }) => idsIn(ids).includes(id))) {
      changing(ask, one.classId)
      // "2" records the arrival with the present time; any other value takes both the mark and its
      // time back.
      const has = isReport === '2'
      Object.assign(one, { isReport: has ? 2 : null, reportTime: has ? ask.now : null })
    }
    return {}
  }),
  member('POST', `${api}/class-student-group`, addGroup),
  member('PUT', `${api}/class-student-group/name/:id`, (ask) => {
    // groupOf runs before the new name is read, so the right to change the class is settled first.
    groupOf(ask, ask.params.id).name = required(ask.body, 'name').name
    return {}
  }),
  member('DELETE', `${api}/class-student-group/:id`, removeGroup),
  member('POST', `${api}/student/class-student/addStudentGroups`, addToGroup),
  member('PUT', `${api}/student/class-student/deleteStudentGroup/:id`, leaveGroup),
  member('GET', `${api}/student/class-info/get-report-list`, departments),
  member('GET', `${api}/student/class-info/get-report-student-list`, nominees),
  member('POST', sign, addSign),
  member('PUT', `${sign}/:id`, editSign),
  member('DELETE', `${sign}/:id`, removeSign),
  member('GET', `${sign}/sign/:id`, (ask) => signOf(ask, ask.params.id)),
  member('GET', `${detail}/batch-sign-detail-num`, (ask) =>
    idsIn(ask.query.ids).map((id) => count(ask, id)),
  ),
  member('GET', `${detail}/sign-detail-num`, (ask) => count(ask, ask.query.signId)),
  member('GET', detail, (ask) =>
    detailsOf(ask, required(ask.query, 'signId').signId).filter(
      ({ status }) => !Number(ask.query.status) || status === Number(ask.query.status),
    ),
  ),
  member('PUT', `${detail}/batch`, setStates),
  member('GET', `${detail}/leave`, leaves),
  member('PUT', `${detail}/:id`, decideLeave),
]
