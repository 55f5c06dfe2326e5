/*
 * Serves what a member sees of a class they are in: timetable, tasks, exams, classmates, groups,
 * ranking, notices and photos. Most handlers check the query with required, pass the class id
 * through within, and then filter what program.ts or ask.state.train holds for it. Longer lists
 * are filtered and sorted first and cut by paged last, so that pages and totals fit the filters.
 * Nearly all of it only reads; markRead is the one handler that changes state, and noticeHints
 * sees the change through the same readNotices keys.
 */
import { type MemberAsk, type Route, Fault, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { planOf, standingOf } from '../exam/attempts'
import { personOf } from './people'
import { activitiesOf, progressOf, shown, tasksOf } from './program'
import { type ClassStudent, DAY, classOf, idsIn, within } from './records'

function program(ask: MemberAsk) {
  // Without `time` the whole programme is returned.
  const { classId, time } = required(ask.query, 'classId', 'memberId') as Record<string, string>
  const { id } = classOf(ask, classId)
  // The moment is cut down to local midnight, so any time of a day asks for that day. Text that is
  // no number turns into NaN and is caught on the next line.
  const day = time ? new Date(Number(time)).setHours(0, 0, 0, 0) : undefined
  if (Number.isNaN(day)) throw new Fault(`the day "${time}"`)
  // Keeps what overlaps the day, not just what starts on it: an activity from 22:00 to 1:30
  // appears on both days. Without an end it counts as one DAY long. One that ends at midnight is
  // not in the day that begins then.
  return activitiesOf(id)
    .filter(
      ({ startTime, endTime }) =>
        day === undefined || (startTime < day + DAY && (endTime ?? startTime + DAY) > day),
    )
    .map((one) => shown(ask, one))
}

const forecast = (ask: MemberAsk) => {
  const { classId } = required(ask.query, 'classId', 'memberId')
  // Hour 24 rolls over to the coming local midnight, so nothing of today gets in.
  const tomorrow = new Date(ask.now).setHours(24, 0, 0, 0)
  // The first five are taken in the order of the activities list; nothing is sorted by time here.
  return activitiesOf(within(ask, classId))
    .filter(({ startTime }) => startTime >= tomorrow)
    .slice(0, 5)
    .map((one) => shown(ask, one))
}

/** `status` and `type` keep the tasks in that state and of that kind. */
function tasks(ask: MemberAsk, isSection = false) {
  // Called for its check alone; paged reads the values from the query later.
  required(ask.query, 'page', 'pageSize')
  const { status, type } = ask.query
  // Sections have a `name` where activities have a `businessName`, which is how the first filter
  // tells them apart. The nearest end comes first and tasks without an end come last. Two without
  // an end compare as NaN, which sorting treats as equal, so they keep their order.
  const found = tasksOf(ask, within(ask, ask.params.id))
    .filter((one) => !isSection || 'name' in one)
    .filter((one) => !status || one.activityStatus === Number(status))
    .filter((one) => !type || one.kind === Number(type))
    .toSorted((one, other) => (one.endTime ?? Infinity) - (other.endTime ?? Infinity))
  return paged(found, ask.query)
}

/** All of some kinds, `businessTypes` joined by commas, with the parts of activities. */
function ofKinds(ask: MemberAsk) {
  const { classId, businessTypes } = required(ask.query, 'classId', 'businessTypes')
  // Kinds are numbered as for activities, also for sections: "5" finds homework inside a lesson,
  // though its businessType there is 2.
  const kinds = idsIn(businessTypes).map(Number)
  return tasksOf(ask, within(ask, classId)).filter(({ kind }) => kinds.includes(kind))
}

function briefExams(ask: MemberAsk) {
  return idsIn(ask.query.ids).map((id) => {
    const plan = planOf(ask, id)
    // The last attempt in the list decides. If it was handed in, joinNumber goes up by one, from 2
    // to 3 for example; if it was only begun, the number stays and examRegist gets status 6.
    const latest = standingOf(ask, plan, ask.member.id).attempts.at(-1)
    // Gives status 4 before the start, 6 after the end and 5 between, with both limits counting as
    // between.
    const isSoon = ask.now < plan.startTime
    return {
      id,
      status: isSoon ? 4 : ask.now > plan.endTime ? 6 : 5,
      joinNumber: plan.joinNumber + (latest?.submitTime ? 1 : 0),
      standardScore: plan.passScore,
      // 6: begun, and not handed in.
      examRegist: latest ? { status: latest.submitTime ? 1 : 6 } : null,
    }
  })
}

/**
 * The row's id identifies the student in the class, while the person's own id is inside `member`.
 * The `name` is left out, and the organization's name is repeated at the top.
 */
const classmate = (ask: MemberAsk, { id, memberId }: ClassStudent) => {
  const { name: _, ...person } = personOf(ask, memberId)
  return { id, member: person, organizationName: person.organization.name }
}

const passed = ({ state }: MemberAsk, id: string) =>
  state.train.students.filter(({ classId, status }) => classId === id && status === 2)

function classmates(ask: MemberAsk) {
  const { classId } = required(ask.query, 'classId', 'page', 'pageSize')
  const { groupId, fullName = '' } = ask.query
  // The word "unGroup" as groupId picks those without a group. The name is matched after the
  // mapping, because the rows hold only a memberId; an empty name matches everybody.
  const found = passed(ask, within(ask, classId))
    .filter((one) => !groupId || (one.groupId ?? 'unGroup') === groupId)
    .map((one) => classmate(ask, one))
    .filter(({ member: { fullName: name } }) => name.includes(fullName))
  return paged(found, ask.query)
}

function ungrouped(ask: MemberAsk) {
  const { classId } = required(ask.query, 'classId')
  return passed(ask, within(ask, classId))
    .filter(({ groupId }) => !groupId)
    .map((one) => classmate(ask, one))
}

const groups = (ask: MemberAsk) => {
  const { classId } = required(ask.query, 'classId')
  // The size is counted afresh for each request and includes only students with status 2, so a
  // group without any gets 0.
  return ask.state.train.groups
    .filter((one) => one.classId === classId)
    .map((one) => ({
      ...one,
      studentNum: passed(ask, one.classId).filter(({ groupId }) => groupId === one.id).length,
    }))
}

/** `rule` 1 counts all activities, 2 only the required ones. */
function ranking(ask: MemberAsk) {
  const { classId } = required(ask.query, 'classId', 'page', 'pageSize')
  // progressOf reads the work of the member who asks, so `own` is right for their row alone. The
  // other rows get a number from their place: places 0 and 1 give 13, place 10 gives 8, and from
  // place 26 on it is 0.
  const rows = passed(ask, within(ask, classId)).map((one, place) => {
    const { member: who } = classmate(ask, one)
    const own = activitiesOf(one.classId).filter(
      (each) => progressOf(ask, each)?.finishStatus === 1,
    )
    const activityFinishNum = who.id === ask.member.id ? own.length : Math.max(0, 13 - (place >> 1))
    return { id: one.id, member: who, headPortrait: '', activityFinishNum }
  })
  // Sorting is stable, so equal numbers stay in the order of the student rows.
  return paged(
    rows.toSorted((one, other) => other.activityFinishNum - one.activityFinishNum),
    ask.query,
  )
}

const notices = (ask: MemberAsk) => {
  const classId = within(ask, required(ask.query, 'classId', 'page', 'pageSize').classId)
  return paged(
    ask.state.train.notices.filter((one) => one.classId === classId),
    ask.query,
  )
}

/**
 * The key is the member's id, a space and the notice's id. markRead has to build it in exactly the
 * same way, or read notices would go on counting as unread.
 */
const unread = ({ state, member: who }: MemberAsk, id: string) =>
  state.train.notices.filter(
    (one) => one.classId === id && !state.train.readNotices.has(`${who.id} ${one.id}`),
  )

function markRead(ask: MemberAsk) {
  const { classId } = required(ask.body, 'classId', 'noticeIds')
  within(ask, classId)
  // Marking a notice twice does no harm, since the key is then there already.
  for (const id of idsIn(ask.body.noticeIds))
    ask.state.train.readNotices.add(`${ask.member.id} ${id}`)
  return {}
}

/** By kind of activity: whether something of it waits. */
function redPoints(ask: MemberAsk) {
  const classId = within(ask, required(ask.query, 'classId').classId)
  // Status 2 means begun by the clock and not finished by the member. Several tasks of one kind
  // fall together into one entry: two homeworks give { 5: 1 }. Kinds with nothing waiting have no
  // key.
  const waiting = tasksOf(ask, classId).filter(({ activityStatus }) => activityStatus === 2)
  return Object.fromEntries(waiting.map(({ kind }) => [kind, 1]))
}

/** 8: notices that the member hasn't read. */
const noticeHints = (ask: MemberAsk) =>
  unread(ask, within(ask, required(ask.query, 'classId').classId)).length ? { 8: 1 } : {}

const staff = (ask: MemberAsk) => {
  const { classId } = required(ask.query, 'classId', 'page', 'pageSize')
  // A class without an entry gives an empty page.
  const ids = ask.state.train.teachers[classId] ?? []
  return paged(
    ids.map((id) => ({ id: `teacher-${id}`, member: personOf(ask, id) })),
    ask.query,
  )
}

const scenes = [
  'team-1',
  'talk-1',
  'blocks-1',
  'photo',
  'bulb-1',
  'diploma-2',
  'player-1',
  'books-1',
  'target-1',
]

function photos(ask: MemberAsk) {
  const classId = within(ask, required(ask.query, 'classId').classId)
  // Only class-2 has pictures; for other classes the page is empty. The ids count from 1, so
  // team-1 becomes class-photo-1.
  const found = classId === 'class-2' ? scenes : []
  return paged(
    found.map((name, place) => ({ id: `class-photo-${place + 1}`, src: `files/${name}.jpg` })),
    ask.query,
  )
}

/** How many have handed in each of the tasks in `ids`. */
const submissions = ({ query, state }: MemberAsk) =>
  idsIn(query.ids).map((id) => ({
    id,
    num: state.homework.works.filter(({ taskId }) => taskId === id).length,
  }))

const api = '/api/v1/training'
const info = `${api}/student/class-info`
const activity = `${api}/student/class-activity`

export const lifeRoutes: Route[] = [
  member('GET', `${info}/new-get-activity-business-list`, program),
  member('GET', `${info}/get-activity-notice`, forecast),
  member('GET', `${info}/front/weekall/:id`, (ask) => {
    const { startTime, endTime } = required(ask.query, 'startTime', 'endTime')
    // Keeps whatever overlaps the span, even if it began earlier. A missing end counts as one DAY
    // after the start for this test, but is still sent as null.
    return activitiesOf(within(ask, ask.params.id))
      .filter((one) => one.startTime < Number(endTime))
      .filter((one) => (one.endTime ?? one.startTime + DAY) > Number(startTime))
      .map((one) => ({ id: one.id, startTime: one.startTime, endTime: one.endTime }))
  }),
  member('GET', `${info}/get-activity-list-by-types`, ofKinds),
  member('GET', `${activity}/my-tasks/:id`, (ask) => tasks(ask)),
  member('GET', `${activity}/my-section-tasks/:id`, (ask) => tasks(ask, true)),
  member(
    'GET',
    `${activity}/my-task/not-finish-activity/:id`,
    (ask) =>
      tasksOf(ask, within(ask, ask.params.id)).filter(({ activityStatus }) => activityStatus === 2)
        .length,
  ),
  member('GET', `${activity}/online-courses`, (ask) => {
    const classId = within(ask, required(ask.query, 'classId').classId)
    // No section has kind 8, so this finds activities only.
    return tasksOf(ask, classId).filter(({ kind }) => kind === 8)
  }),
  member('GET', `${activity}/red-point-hint`, redPoints),
  member('GET', `${activity}/activity-notice-hint`, noticeHints),
  member('GET', '/api/v1/exam/exam/basic-by-ids', briefExams),
  member('GET', '/api/v1/course-study/study-task/find-submit-person', submissions),
  member('GET', `${api}/class-notice/front`, notices),
  member('POST', `${api}/student/class-student/batch-notice`, markRead),
  member('GET', `${api}/class-teacher`, staff),
  member('GET', `${api}/student/class-student/front`, classmates),
  member('GET', `${api}/student/class-student/ungroup-student`, ungrouped),
  member('GET', `${api}/class-student-group/front`, groups),
  member('GET', `${api}/student/class-student/front/complete-activity`, ranking),
  member('GET', `${api}/class-photo`, photos),
]
