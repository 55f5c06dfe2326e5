import { type MemberAsk, type Route, Fault, member } from './kernel'
import { required } from './refusals'

/** Study of one course section that a phone recorded without a network. */
interface OfflineStudy {
  courseId: string
  sectionId: string
  studyTime: number
  resourcesTime: number
  lessonLocation: string
  createTime: number
}

export interface StudyState {
  offline: (OfflineStudy & { memberId: string })[]
}

export const createState = (): StudyState => ({ offline: [] })

function countOfflineStudy({ body, member: { id, organization }, state }: MemberAsk) {
  const { data, organizationId } = required(body, 'data', 'organizationId')
  const entries = JSON.parse(data) as OfflineStudy[]
  if (organizationId !== organization.id) throw new Fault('offline study of another organisation')
  if (!entries.length || entries.some((entry) => !entry.sectionId || !(entry.studyTime >= 0)))
    throw new Fault(`offline study: ${data}`)
  state.study.offline.push(...entries.map((entry) => ({ ...entry, memberId: id })))
}

export const routes: Route[] = [
  member('POST', '/api/v1/course-study/course-front/batch-study-progress', countOfflineStudy),
]
