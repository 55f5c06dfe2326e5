import * as catalogue from '../company/catalogue'
import { type MemberAsk, type Route, Fault, Refusal, member, paged } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { courseStatus } from '../study/standing'
import { subjects } from '../study/subjects'
import { type Log, type StudyRecord, SUBJECT_ITEMS } from './seeds'

const isLearner = ({ member: { id } }: MemberAsk) => id === 'member-1'
const titles = [...catalogue.courses, ...catalogue.subjects]

/** What was studied since the demo began counts, too. */
function current(ask: MemberAsk, record: StudyRecord): StudyRecord {
  const now = courseStatus(ask, record.courseId)
  const isFurther = now > record.finishStatus && now <= 2
  const finishTime = now === 2 ? ask.now : null
  return isFurther ? { ...record, finishStatus: now, lastAccessTime: ask.now, finishTime } : record
}

function studies(ask: MemberAsk) {
  const { query, state } = ask
  const { businessType } = required(query, 'page', 'pageSize', 'businessType')
  const { finishStatus, isRequired, timeOrder } = query
  const statuses = finishStatus === '2' ? [2, 4] : [Number(finishStatus)]
  const time = ({ lastAccessTime, registerTime }: StudyRecord) => lastAccessTime ?? registerTime
  const found = (isLearner(ask) ? state.records.studies : [])
    .filter((one) => one.businessType === Number(businessType))
    .map((one) => current(ask, one))
    .filter((one) => !finishStatus || statuses.includes(one.finishStatus))
    .filter((one) => !isRequired || one.isRequired === Number(isRequired))
    .toSorted((one, other) => (timeOrder === 'asc' ? 1 : -1) * (time(one) - time(other)))
  const { items, recordCount } = paged(found, query)
  return {
    recordCount,
    items: items.map((one) => {
      const { name, coverPath } = titles.find(({ id }) => id === one.courseId)!
      const subject = subjects.find(({ id }) => id === one.courseId)
      const kind = subject && { subjectType: subject.subjectType, url: subject.url }
      return { ...one, courseInfo: { name, coverPath, ...kind } }
    }),
  }
}

function giveUp({ params, member: { id }, state }: MemberAsk) {
  const { studies: all } = state.records
  const place = all.findIndex((one) => one.id === params.id && one.memberId === id)
  if (place < 0) throw new Refusal(404, 'no such record', 404)
  const { isRequired, finishStatus } = all[place]!
  if (isRequired || finishStatus === 2 || finishStatus === 4)
    throw new Fault('a course that nobody may give up')
  all.splice(place, 1)
  return {}
}

const within = ({ query, state }: MemberAsk): Log[] => {
  const { startTime, endTime } = required(query, 'startTime', 'endTime')
  if (!(Number(endTime) > Number(startTime))) throw new Fault(`a period from ${startTime}`)
  return state.records.logs.filter(({ at }) => at >= Number(startTime) && at <= Number(endTime))
}

const sum = (logs: Log[], part: 'pc' | 'app') => logs.reduce((all, one) => all + one[part], 0)

function totals(ask: MemberAsk) {
  const logs = isLearner(ask) ? within(ask) : []
  return { pcStudyTime: sum(logs, 'pc'), appStudyTime: sum(logs, 'app') }
}

function studiedCourses(ask: MemberAsk) {
  required(ask.query, 'page', 'pageSize', 'businessType')
  const studied = isLearner(ask) ? within(ask) : []
  const courseIds = new Set(studied.map(({ courseId }) => courseId))
  const rows = [...courseIds].map((courseId) => {
    const logs = studied.filter((one) => one.courseId === courseId)
    return {
      courseId,
      courseInfo: { name: titles.find(({ id }) => id === courseId)!.name },
      finishStatus:
        ask.state.records.studies.find((one) => one.courseId === courseId)?.finishStatus || 1,
      beginTime: Math.min(...logs.map(({ at }) => at)),
      studyTotalTime: sum(logs, 'pc') + sum(logs, 'app'),
    }
  })
  return paged(
    rows.toSorted((one, other) => other.beginTime - one.beginTime),
    ask.query,
  )
}

const api = '/api/v1/course-study'
const progress = `${api}/course-study-progress`

export const learningRecordRoutes: Route[] = [
  member('GET', `${progress}/personCourse-list`, studies),
  member('PUT', `${progress}/give-up/:id`, giveUp),
  member('GET', `${progress}/statistics`, totals),
  member('GET', `${progress}/person-courselog`, studiedCourses),
  member('GET', `${api}/subject-progress/course-section-study-number`, ({ query }) =>
    required(query, 'ids')
      .ids.split(',')
      .map((id) => {
        const place = catalogue.subjects.findIndex((one) => one.id === id)
        const [finishNum, allNumber] = SUBJECT_ITEMS[place]!
        return { id, finishNum, allNumber }
      }),
  ),
]
