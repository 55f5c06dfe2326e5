import { listInParts } from '@/store/inParts'
import { addressOf } from '../addressOf'
import { askList } from '../askList'
import { courseAPI } from '@/api/study'
import { sysAPI } from '@/api/sys'
import { type Fields, http } from '@/commons/network/http'
import { parsedJson } from '@/platform/json'
import { latest } from '../latest'
import { logged } from '../logged'
import { type Id, type Page, listOf } from '../records'
import type { StoredFile } from '../sys/fileActions'
import type { Context } from '../types'
import { treeBelow } from './categories'
import type { CourseState } from './course'
import type { CourseCard, CourseCategory, CourseRule, Recording } from './types'

type CourseContext = Context<CourseState>

/** A page of the courses that the parameters ask for. */
export const getCourseList = (
  _: CourseContext,
  { params }: { params: Fields },
): Promise<Page<CourseCard>> => http.get(courseAPI().courseListUrl, params)

/** How far the member has come with some courses. */
export const getCourseListProgress = (
  _: CourseContext,
  ids: Id[],
): Promise<{ id?: Id; courseId?: Id; finishStatus?: number }[]> =>
  listInParts(ids, (part) => askList<never>(courseAPI().courseListProgress, { ids: part }))

/** The organisations that the member belongs to. */
export async function getMemberName({ commit }: CourseContext): Promise<void> {
  commit('SET_COMPANY_NAME_LIST', await askList(courseAPI().memberCompany))
}

export async function getCategoryFirst(
  { commit }: CourseContext,
  organizationId: Id,
): Promise<CourseCategory[]> {
  const isWanted = latest('courseCategoryFirst')
  const categories = await askList<CourseCategory>(courseAPI().categoryFirst, { organizationId })
  if (isWanted()) commit('SET_CATEGORY_FIRST', categories)
  return categories
}

/** Everything below a category, as a tree. */
export async function getCategoryChildren(
  { commit }: CourseContext,
  { id: parentId, organizationId }: { id: Id; organizationId: Id },
): Promise<CourseCategory[]> {
  const isWanted = latest('courseCategoryChildren')
  const { categoryChildren } = courseAPI()
  const list = await askList<CourseCategory>(categoryChildren, { parentId, organizationId })
  const tree = treeBelow(parentId, list)
  if (isWanted()) commit('SET_CATEGORY_CHILDREN', tree)
  return tree
}

/** The record of a stored file. */
export const getFileInfo = (_: CourseContext, id: Id): Promise<StoredFile> =>
  http.get(addressOf(sysAPI().getFileInfo, id))

/** The renditions of a recording. */
export async function getMp4FileInfo(_: CourseContext, id: Id): Promise<Recording> {
  const recording = await http.get<Recording>(addressOf(courseAPI().getMp4Files, id))
  return { ...recording, files: listOf(recording.files) }
}

export const getCourseScore = (_: CourseContext, id: Id): Promise<Fields> =>
  http.get(addressOf(courseAPI().getScoreUrl, id))

/** The catalogue of a package. */
export const getScormTree = (_: CourseContext, id: Id): Promise<Fields> =>
  http.get(addressOf(courseAPI().getScormTree, id))

/** Tells that an entry of a package was opened. */
export const getCourseScorm = (_: CourseContext, params: Fields): Promise<Fields> =>
  http.get(courseAPI().getScormProgress, params)

/** Reads what counts as done. Of what isn't set, or can't be read, the last one stays. */
export async function getCourseRule({ state, commit }: CourseContext): Promise<void> {
  const read = async <T>(key: string): Promise<T | undefined> => {
    const url = `${courseAPI().getCourseRule}?key=${key}`
    const rule = await http.get<{ value?: string } | null>(url)
    return parsedJson<T>(rule?.value ?? '')
  }
  const [processRule, courseTime] = await logged(
    'course rule',
    Promise.all([
      read<CourseRule['processRule']>('COURSE_COMPLETE_RULE'),
      read<CourseRule['courseTime']>('COURSE_STUDY_TIME_STATISTICS_RULE'),
    ]),
  )
  const found = { ...(processRule && { processRule }), ...(courseTime && { courseTime }) }
  commit('SET_COURSE_RULE', { ...state.courseRule, ...found })
}

/** A page of courses on the same topics. */
export const getCourseRelated = (
  _: CourseContext,
  query: { topicIds: string; courseId: Id; page: number; pageSize: number },
): Promise<Page<CourseCard>> => {
  const { topicIds, courseId, page, pageSize } = query
  return http.get(
    `${courseAPI().courseRelatedUrl}&courseId=${courseId}&topicIds=${topicIds}&page=${page}&pageSize=${pageSize}`,
  )
}

export const getCourseWare = (_: CourseContext, id: Id): Promise<Fields> =>
  http.get(addressOf(courseAPI().courseWare, id))

/** Counts a section that was taken along for offline study. */
export const offlineCount = (_: CourseContext, id: Id): Promise<unknown> =>
  http.put(addressOf(courseAPI().offlineCount, id))
