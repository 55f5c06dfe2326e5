/*
 * Turns records of two shapes into the one content shape that the map's list holds, and adds pages
 * to that list. `readContents` waits for a reply, lets `contentRows` take its rows and note
 * whether more follow, then converts them and commits the joined list. Both commits ask `isWanted`
 * first, so a page that arrives after another node was tapped leaves the state alone.
 */
import { stillLatest } from '../latest'
import { type Id, type Listed, type Page, readPage } from '../records'
import type { Commit, Context } from '../types'
import { progressTexts } from './nodes'
import type { KnowledgeMapState } from './store'
import { type MapContent, type MapNode, type PageParams, TAP } from './types'

export type MapContext = Context<KnowledgeMapState>

export interface Opened {
  data: MapNode
}
export interface OpenedPage extends Opened {
  pageParams: PageParams
}

export interface CourseRecord {
  id: Id
  name: string
  businessType?: number
  url?: string
}

export interface ProgressItem {
  courseId: Id
  isRequired?: number
  finishStatus?: number
  courseInfo?: Partial<MapContent> & { name?: string; url?: string }
}

export const myContent = (item: ProgressItem): MapContent => {
  // `name` and `url` are taken out because the list knows them as `courseName` and `subjectUrl`.
  // The other fields are spread only when defined, so that an absent one doesn't overwrite what
  // `item` itself brought.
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

/**
 * A missing `businessType` becomes 0, which `contentNode` takes for a course.
 */
export const courseContent = (course: CourseRecord): MapContent => ({
  ...course,
  courseId: course.id,
  courseName: course.name,
  businessType: course.businessType ?? 0,
  ...(course.url !== undefined && { subjectUrl: course.url }),
})

/** The rows of a page; notes whether another one follows, if the list is still wanted. */
export function contentRows<T>(
  commit: Commit,
  isWanted: () => boolean,
  reply: Listed<T>,
  pageParams: PageParams,
): T[] {
  const { items, isLast } = readPage(reply, pageParams)
  if (isWanted()) commit('SET_HAS_NEXT_PAGE', !isLast)
  return items
}

/** Shows the first page of a list, or adds a further one to it. */
export async function readContents<T>(
  { state, commit }: MapContext,
  pageParams: PageParams,
  read: () => Promise<Page<T>>,
  contentOf: (item: T) => MapContent,
): Promise<Page<T> | false> {
  const isWanted = stillLatest(TAP)
  try {
    const reply = await read()
    // Read after the reply, so the rows join the list as it stands then; page 1 starts it afresh.
    const before = pageParams.page === 1 ? [] : state.contentList
    const more = contentRows(commit, isWanted, reply, pageParams).map(contentOf)
    if (isWanted()) commit('SET_CONTENT_LIST', [...before, ...more])
    return reply
  } catch {
    return false
  }
}
