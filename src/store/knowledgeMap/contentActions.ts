import api from '@/api/knowledgeMap'
import { type Fields, http } from '@/commons/http'
import { type Id, type Page, sameId } from '../records'
import type { Context } from '../types'
import { SHORT, contentNode, mapNode, progressTexts, shortened } from './nodes'
import type { KnowledgeMapState } from './store'
import { newTap, sameTap } from './tap'
import { type Lecturer, type MapContent, type MapNode, NodeKind, type PageParams } from './types'

type MapContext = Context<KnowledgeMapState>

interface Opened {
  data: MapNode
}
interface OpenedPage extends Opened {
  pageParams: PageParams
}

interface CourseRecord {
  id: Id
  name: string
  businessType?: number
  url?: string
}

interface ProgressItem {
  courseId: Id
  isRequired?: number
  finishStatus?: number
  courseInfo?: Partial<MapContent> & { name?: string; url?: string }
}

const myContent = (item: ProgressItem): MapContent => {
  const { name = '', url, ...info } = item.courseInfo ?? {}
  const { businessType, courseHour, credit, subjectType } = info
  return {
    ...item,
    ...progressTexts(item),
    courseName: name,
    ...(businessType !== undefined && { businessType }),
    ...(courseHour !== undefined && { courseHour }),
    ...(credit !== undefined && { credit }),
    ...(subjectType !== undefined && { subjectType }),
    ...(url !== undefined && { subjectUrl: url }),
  }
}

const courseContent = (course: CourseRecord): MapContent => ({
  ...course,
  courseId: course.id,
  courseName: course.name,
  ...(course.url !== undefined && { subjectUrl: course.url }),
})

/** Shows the first page of a list, or adds a further one to it. */
async function readPage<T>(
  { state, commit }: MapContext,
  { page }: PageParams,
  read: () => Promise<Page<T>>,
  contentOf: (item: T) => MapContent,
): Promise<Page<T> | false> {
  const isWanted = sameTap()
  try {
    const reply = await read()
    const before = page === 1 ? [] : state.contentList
    const more = (reply.items ?? []).map(contentOf)
    if (isWanted()) commit('SET_CONTENT_LIST', [...before, ...more])
    return reply
  } catch {
    return false
  }
}

const readMine = (pageParams: PageParams) =>
  http.get<Page<ProgressItem>>(api.myCourseList, pageParams)

export async function getMyCourseList(
  { commit }: MapContext,
  { data, pageParams }: OpenedPage,
): Promise<MapNode[]> {
  const isWanted = newTap()
  try {
    const { items = [] } = await readMine(pageParams)
    const nodes = items.map((item) => contentNode(myContent(item), data))
    if (isWanted()) commit('SET_CONTENT_LIST', nodes)
    return nodes
  } catch {
    if (isWanted()) commit('LOSE_CONTENT_LIST')
    return []
  }
}

export const myCourseListPage = (
  context: MapContext,
  { pageParams }: { pageParams: PageParams },
): Promise<Page<ProgressItem> | false> =>
  readPage(context, pageParams, () => readMine(pageParams), myContent)

const MOST_RECOMMENDED = 7

/** False after a failure. */
export async function interestedContent(
  { commit }: MapContext,
  { data }: Opened,
): Promise<MapNode[] | false> {
  const isWanted = newTap()
  try {
    const courses = await http.get<CourseRecord[]>(api.courseRecommnd, { publishClient: 2 })
    const nodes = courses.map((course) => contentNode(courseContent(course), data))
    if (isWanted()) commit('SET_CONTENT_LIST', nodes)
    return nodes.slice(0, MOST_RECOMMENDED)
  } catch {
    if (isWanted()) commit('LOSE_CONTENT_LIST')
    return false
  }
}

const readLecturerCourses = ({ data, pageParams: { page, pageSize } }: OpenedPage) =>
  http.get<Page<CourseRecord>>(api.lectuerRelatedCourse, { page, pageSize, lecturerId: data.name })

interface Profile {
  id?: Id
  lectureLevel?: { name?: string } | null
}

const OWN_MEMBER = 1

/** Lecturers from within and from outside are kept apart, and may share an id. */
async function lecturerProfile(
  { saveAllLectuer }: KnowledgeMapState,
  data: MapNode,
): Promise<Profile> {
  const met = saveAllLectuer.find(({ lecturerId }) => sameId(lecturerId, data.name))
  const type = data.lecturerType ?? met?.lecturerType
  if (Number(type) === OWN_MEMBER) return http.get(api.studentsLevel, { memberId: data.name })
  const [profile = {}] = await http.get<Profile[]>(api.lecturersInfo, { ids: data.name })
  return profile
}

export async function lecturerRelated(
  { state, commit }: MapContext,
  opened: OpenedPage,
): Promise<MapNode[]> {
  const isWanted = newTap()
  async function courses(): Promise<MapNode[]> {
    try {
      const { items = [] } = await readLecturerCourses(opened)
      const nodes = items.map((course) => contentNode(courseContent(course), opened.data, true))
      if (isWanted()) commit('SET_CONTENT_LIST', nodes)
      return nodes
    } catch {
      if (isWanted()) commit('LOSE_CONTENT_LIST')
      return []
    }
  }
  async function level(): Promise<void> {
    if (isWanted()) commit('SET_LECTUER_TYPE_INFO', {})
    const { id, lectureLevel } = await lecturerProfile(state, opened.data)
    const lectureLevelName = shortened(lectureLevel?.name ?? '', SHORT)
    if (isWanted())
      commit('SET_LECTUER_TYPE_INFO', { ...(id !== undefined && { id }), lectureLevelName })
  }
  const [nodes] = await Promise.all([courses(), level().catch(() => {})])
  return nodes
}

export const getLecturerCoursePage = (
  context: MapContext,
  opened: OpenedPage,
): Promise<Page<CourseRecord> | false> =>
  readPage(context, opened.pageParams, () => readLecturerCourses(opened), courseContent)

/** False after a failure. */
export async function courseLecturers(
  _: MapContext,
  { data }: Opened,
): Promise<Lecturer[] | false> {
  try {
    return await http.get<Lecturer[]>(api.courseLecturers, { courseId: data.name })
  } catch {
    return false
  }
}

async function readRelated({ data, pageParams }: OpenedPage): Promise<Page<CourseRecord>> {
  const topics = await http.get<{ topicId: Id }[]>(
    `${api.courseTopic}/${encodeURIComponent(data.name)}`,
  )
  const topicIds = topics.map(({ topicId }) => topicId).join(',')
  if (!topicIds) return { items: [], recordCount: 0 }
  const { page, pageSize } = pageParams
  const query = { page, pageSize, courseId: data.name, topicIds, businessType: 0 }
  return http.get(api.topicLinkedCourse, query)
}

/** Courses that share a topic with this one; false after a failure. */
export const relatedTopic = (
  _: MapContext,
  opened: OpenedPage,
): Promise<Page<CourseRecord> | false> => readRelated(opened).catch(() => false)

const MOST_LECTURERS = 3

export async function courseRelated(
  { state, commit, dispatch }: MapContext,
  opened: OpenedPage,
): Promise<MapNode[]> {
  const isWanted = newTap()
  const { data } = opened
  const children: MapNode[] = []

  async function lecturers(): Promise<void> {
    if (data.disType !== NodeKind.course) return
    const found = await dispatch('courseLecturers', { data })
    if (!found) {
      if (isWanted()) commit('SET_COURSE_TYPE_INFO', [])
      return
    }
    const { category } = data
    const nodes = found.map((one) =>
      mapNode(
        {
          id: one.lecturerId,
          name: one.lecturerName,
          kind: NodeKind.lectuer,
          category,
          most: SHORT,
        },
        one,
      ),
    )
    if (isWanted()) commit('SET_COURSE_TYPE_INFO', nodes)
    commit('SET_ALL_LECTUER', [...state.saveAllLectuer, ...nodes])
    children.push(...nodes.slice(0, MOST_LECTURERS))
  }
  async function courses(): Promise<void> {
    const related = await dispatch('relatedTopic', opened)
    if (!related) {
      if (isWanted()) commit('LOSE_CONTENT_LIST')
      return
    }
    const nodes = (related.items ?? []).map((one) => contentNode(courseContent(one), data, true))
    if (isWanted()) commit('SET_CONTENT_LIST', nodes)
    children.push(...nodes)
  }
  await Promise.all([lecturers(), courses()])
  return children
}

export const relatedTopicPage = (
  context: MapContext,
  opened: OpenedPage,
): Promise<Page<CourseRecord> | false> =>
  readPage(context, opened.pageParams, () => readRelated(opened), courseContent)

export const subjectRelatedInfo = (_: MapContext, ids: string): Promise<Fields> =>
  http.post(api.subjectRelatedInfo, { ids })
