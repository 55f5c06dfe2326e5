/*
 * Opens lecturer and course nodes: fills the lists of the state and returns the nodes to hang
 * below the opened one. Two loaders run side by side for each, and a failed request of one doesn't
 * cost the result of the other. Commits depend on the tap still being the latest, except for the
 * register of lecturers. That register, `saveAllLectuer`, grows when a course is opened and is
 * read when a lecturer is, to learn where their level is found.
 */
import api from '@/api/knowledgeMap'
import { addressOf } from '../addressOf'
import { askList } from '../askList'
import { http } from '@/commons/network/http'
import { latest } from '../latest'
import { type Id, type Page, listOf, sameId } from '../records'
import {
  type CourseRecord,
  type MapContext,
  type Opened,
  type OpenedPage,
  courseContent,
  readContents,
  contentRows,
} from './contentPages'
import { SHORT, contentNode, mapNode, shortened } from './nodes'
import type { KnowledgeMapState } from './store'
import { type Lecturer, type MapNode, NodeKind, TAP } from './types'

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
  // The node's own type goes first and the register only fills in: a node of type 1 is looked up
  // as a member even if the register holds type 0 under the same id.
  const met = saveAllLectuer.find(({ lecturerId }) => sameId(lecturerId, data.name))
  const type = data.lecturerType ?? met?.lecturerType
  if (type === OWN_MEMBER) return http.get(api.studentsLevel, { memberId: data.name })
  // No match gives an empty profile, and with it an empty level name.
  const [profile = {}] = await askList<Profile>(api.lecturersInfo, { ids: data.name })
  return profile
}

export async function lecturerRelated(
  { state, commit }: MapContext,
  opened: OpenedPage,
): Promise<MapNode[]> {
  const isWanted = latest(TAP)
  async function courses(): Promise<MapNode[]> {
    try {
      const reply = await readLecturerCourses(opened)
      const items = contentRows(commit, isWanted, reply, opened.pageParams)
      const nodes = items.map((course) => contentNode(courseContent(course), opened.data, true))
      if (isWanted()) commit('SET_CONTENT_LIST', nodes)
      return nodes
    } catch {
      if (isWanted()) commit('LOSE_CONTENT_LIST')
      return []
    }
  }
  async function level(): Promise<void> {
    // Clears the level of the lecturer opened before, which would otherwise stand beside the new
    // courses until the answer comes, or stay if it fails.
    if (isWanted()) commit('SET_LECTUER_TYPE_INFO', {})
    const { id, lectureLevel } = await lecturerProfile(state, opened.data)
    const lectureLevelName = shortened(lectureLevel?.name, SHORT)
    if (isWanted())
      commit('SET_LECTUER_TYPE_INFO', { ...(id !== undefined && { id }), lectureLevelName })
  }
  // `courses` deals with its own failed request and a failed level is ignored, so the courses are
  // returned even where the level is missing.
  const [nodes] = await Promise.all([courses(), level().catch(() => {})])
  return nodes
}

export const getLecturerCoursePage = (
  context: MapContext,
  opened: OpenedPage,
): Promise<Page<CourseRecord> | false> =>
  readContents(context, opened.pageParams, () => readLecturerCourses(opened), courseContent)

/** False after a failure. */
export async function courseLecturers(
  _: MapContext,
  { data }: Opened,
): Promise<Lecturer[] | false> {
  try {
    return await askList<Lecturer>(api.courseLecturers, { courseId: data.name })
  } catch {
    return false
  }
}

async function readRelated({ data, pageParams }: OpenedPage): Promise<Page<CourseRecord>> {
  const topics = await askList<{ topicId: Id }>(addressOf(api.courseTopic, data.name))
  const topicIds = listOf(topics)
    .map(({ topicId }) => topicId)
    .join(',')
  // Without topics nothing can be related: the empty page saves the second request and counts as
  // an empty list, not as a lost one.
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
  const isWanted = latest(TAP)
  const { data } = opened
  // Both loaders add to it as they finish, so lecturers and courses stand in order of arrival.
  const children: MapNode[] = []

  async function lecturers(): Promise<void> {
    // Subjects are opened through this action too; no lecturers are asked for them.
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
    // Not tied to the tap, since a lecturer once met is of use to later taps. The register is read
    // here, after the wait, so that additions made meanwhile aren't lost. Repeated lecturers are
    // kept; `find` takes the first.
    commit('SET_ALL_LECTUER', [...state.saveAllLectuer, ...nodes])
    // Five lecturers give five nodes in the state and three on the map.
    children.push(...nodes.slice(0, MOST_LECTURERS))
  }
  async function courses(): Promise<void> {
    const related = await dispatch('relatedTopic', opened)
    if (!related) {
      if (isWanted()) commit('LOSE_CONTENT_LIST')
      return
    }
    const items = contentRows(commit, isWanted, related, opened.pageParams)
    const nodes = items.map((one) => contentNode(courseContent(one), data, true))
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
  readContents(context, opened.pageParams, () => readRelated(opened), courseContent)
