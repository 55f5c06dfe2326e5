/*
 * Answers what a member has studied, for how long, and lets a course be given up. `current` brings
 * a stored study up to date from the logs and the course's status, and both the list and `giveUp`
 * start from the result in `studiesOf`. The figures on time pass through `within`, which checks
 * the period and picks the member's logs. Nothing is stored here except the status that `giveUp`
 * sets.
 */
import { type MemberAsk, type Route, Fault, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { courseStatus, sectionsOf, standingOf } from '../study/standing'
import { type Log, type StudyRecord, studied } from './history'

/**
 * `giveUp` writes this value and `studiesOf` filters on it, so the two must agree.
 */
const GIVEN_UP = 3

/** A record with what the study itself says of it. */
const current = (ask: MemberAsk, record: StudyRecord) => {
  const times = ask.state.records.logs
    .filter(
      ({ memberId, courseId }) => memberId === record.memberId && courseId === record.courseId,
    )
    .map(({ at }) => at)
  // The spread comes first so that the fresh values replace the stored ones. Without logs,
  // `Math.max()` would give -Infinity, hence the null.
  return {
    ...record,
    finishStatus: courseStatus(ask, record.courseId),
    lastAccessTime: times.length ? Math.max(...times) : null,
  }
}

/** All that the member has begun or been given, and hasn't given up. */
export const studiesOf = (ask: MemberAsk) =>
  ask.state.records.studies
    .filter(({ memberId }) => memberId === ask.member.id)
    .map((one) => current(ask, one))
    .filter(({ finishStatus }) => finishStatus !== GIVEN_UP)

function studies(ask: MemberAsk) {
  const { query } = ask
  const { businessType } = required(query, 'page', 'pageSize', 'businessType')
  const { finishStatus, isRequired, timeOrder } = query
  // A course that was never opened is sorted by the time it was registered.
  const time = ({ lastAccessTime, registerTime }: ReturnType<typeof current>) =>
    lastAccessTime ?? registerTime
  // The filters test strings, so a `finishStatus` of '0' is truthy and does select courses with
  // status 0. Only a missing or empty value turns a filter off.
  const found = studiesOf(ask)
    .filter((one) => one.businessType === Number(businessType))
    .filter((one) => !finishStatus || one.finishStatus === Number(finishStatus))
    .filter((one) => !isRequired || one.isRequired === Number(isRequired))
    .toSorted((one, other) => (timeOrder === 'asc' ? 1 : -1) * (time(one) - time(other)))
  const { items, recordCount } = paged(found, query)
  return {
    recordCount,
    items: items.map((one) => {
      const { name, coverPath, ...more } = studied(one.courseId)
      // Only subjects have these fields. For a course `kind` is false, and spreading false adds
      // nothing.
      const kind = 'subjectType' in more && { subjectType: more.subjectType, url: more.url }
      return { ...one, courseInfo: { name, coverPath, ...kind } }
    }),
  }
}

function giveUp(ask: MemberAsk) {
  // The search leaves out what was given up already and what belongs to others, so both end as a
  // 404.
  const found = studiesOf(ask).find(({ id }) => id === ask.params.id)
  if (!found) throw new Refusal(404, 'no such record', 404)
  if (found.isRequired || found.finishStatus === 2)
    throw new Fault('a course that nobody may give up')
  // The key holds the course's id, not the id of the study record that came in the route.
  ask.state.study.courseStatuses.set(`${ask.member.id} ${found.courseId}`, GIVEN_UP)
  return {}
}

/**
 * Both ends of the period are included, and without them all the member's logs are returned.
 */
export const logsOf = ({ member: who, state }: MemberAsk, from = 0, to = Infinity): Log[] =>
  state.records.logs.filter(({ memberId, at }) => memberId === who.id && at >= from && at <= to)

const within = (ask: MemberAsk): Log[] => {
  const { startTime, endTime } = required(ask.query, 'startTime', 'endTime')
  // Written as a negated comparison so that text that isn't a number is refused too: NaN > 5 is
  // false, just as 5 > 5 is.
  if (!(Number(endTime) > Number(startTime))) throw new Fault(`a period from ${startTime}`)
  return logsOf(ask, Number(startTime), Number(endTime))
}

const sum = (logs: Log[], part: 'pc' | 'app') => logs.reduce((all, one) => all + one[part], 0)

/** In seconds, on whatever device. */
export const studyTime = (logs: Log[]) => sum(logs, 'pc') + sum(logs, 'app')

function totals(ask: MemberAsk) {
  const logs = within(ask)
  return { pcStudyTime: sum(logs, 'pc'), appStudyTime: sum(logs, 'app') }
}

function studiedCourses(ask: MemberAsk) {
  const { businessType } = required(ask.query, 'page', 'pageSize', 'businessType')
  const all = within(ask).filter(
    ({ courseId }) => courseId.startsWith('subject') === (businessType === '2'),
  )
  // Each id comes from at least one log, so `Math.min` never runs on an empty list. `beginTime` is
  // the first study within the period, not the first ever.
  const rows = [...new Set(all.map(({ courseId }) => courseId))].map((courseId) => {
    const logs = all.filter((one) => one.courseId === courseId)
    return {
      courseId,
      courseInfo: { name: studied(courseId).name },
      finishStatus: courseStatus(ask, courseId),
      beginTime: Math.min(...logs.map(({ at }) => at)),
      studyTotalTime: studyTime(logs),
    }
  })
  return paged(
    rows.toSorted((one, other) => other.beginTime - one.beginTime),
    ask.query,
  )
}

/** How many items of each subject the member has finished. */
const finishedItems = (ask: MemberAsk) =>
  required(ask.query, 'ids')
    .ids.split(',')
    .map((id) => {
      // One answer for each id asked for, in the order given.
      const items = sectionsOf(id)
      const finished = items.filter((one) => standingOf(ask, id, one).finishStatus === 2)
      return { id, finishNum: finished.length, allNumber: items.length }
    })

const api = '/api/v1/course-study'
const progress = `${api}/course-study-progress`

export const learningRecordRoutes: Route[] = [
  member('GET', `${progress}/personCourse-list`, studies),
  member('PUT', `${progress}/give-up/:id`, giveUp),
  member('GET', `${progress}/statistics`, totals),
  member('GET', `${progress}/person-courselog`, studiedCourses),
  member('GET', `${api}/subject-progress/course-section-study-number`, finishedItems),
]
