/*
 * Loads the content lists for nodes that stand for the member's own courses and for recommended
 * ones, and looks up facts on subjects by their ids. Opening a node takes the turn with
 * `latest(TAP)`: its answer fills the shared content list only while that turn lasts, but its
 * nodes are returned to the map in either case. A further page goes through `readContents`, which
 * works within the present turn instead of taking a new one.
 */
import api from '@/api/knowledgeMap'
import { askList } from '../askList'
import { type Fields, http } from '@/commons/network/http'
import { latest } from '../latest'
import { type Page, listOf } from '../records'
import {
  type CourseRecord,
  type MapContext,
  type Opened,
  type OpenedPage,
  type ProgressItem,
  courseContent,
  myContent,
  readContents,
  contentRows,
} from './contentPages'
import { contentNode } from './nodes'
import { type MapNode, type PageParams, TAP } from './types'

const readMine = (pageParams: PageParams) =>
  http.get<Page<ProgressItem>>(api.myCourseList, pageParams)

export async function getMyCourseList(
  { commit }: MapContext,
  { data, pageParams }: OpenedPage,
): Promise<MapNode[]> {
  const isWanted = latest(TAP)
  try {
    const items = contentRows(commit, isWanted, await readMine(pageParams), pageParams)
    const nodes = items.map((item) => contentNode(myContent(item), data))
    if (isWanted()) commit('SET_CONTENT_LIST', nodes)
    return nodes
  } catch {
    // Empties the list and marks it as lost, unless the node is being asked again.
    if (isWanted()) commit('LOSE_CONTENT_LIST')
    return []
  }
}

export const myCourseListPage = (
  context: MapContext,
  { pageParams }: { pageParams: PageParams },
): Promise<Page<ProgressItem> | false> =>
  readContents(context, pageParams, () => readMine(pageParams), myContent)

const MOST_RECOMMENDED = 7

/** False after a failure. */
export async function interestedContent(
  { commit }: MapContext,
  { data }: Opened,
): Promise<MapNode[] | false> {
  const isWanted = latest(TAP)
  try {
    const courses = await askList<CourseRecord>(api.courseRecommnd, { publishClient: 2 })
    const nodes = listOf(courses).map((course) => contentNode(courseContent(course), data))
    if (isWanted()) commit('SET_CONTENT_LIST', nodes)
    // The list has taken all the courses: ten recommended ones give ten rows, but seven nodes on
    // the map.
    return nodes.slice(0, MOST_RECOMMENDED)
  } catch {
    if (isWanted()) commit('LOSE_CONTENT_LIST')
    return false
  }
}

export const subjectRelatedInfo = (_: MapContext, ids: string): Promise<Fields> =>
  http.ask(api.subjectRelatedInfo, { ids })
