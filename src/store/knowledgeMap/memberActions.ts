/*
 * Loads subordinates and their study figures, the member's groups, and the content that a post, a
 * job or a group requires. For these last three the node's record is read first, and its study
 * configs go to `requiredContent`, which makes one request of them and fills the content list.
 * Failures are told in two ways: loaders of subordinate lists and groups answer false, the others
 * reject.
 */
import api from '@/api/knowledgeMap'
import { askList } from '../askList'
import { http } from '@/commons/network/http'
import { addressOf } from '../addressOf'
import { latest, stillLatest } from '../latest'
import { type Id, type Page, listOf } from '../records'
import type { Commit, Context } from '../types'
import { contentRows } from './contentPages'
import { SHORT, contentNode, mapNode, progressTexts, subordinateNode } from './nodes'
import type { KnowledgeMapState } from './store'
import {
  type MapContent,
  type MapNode,
  NodeKind,
  type PageParams,
  type PostInfo,
  type StudyConfig,
  type Subordinate,
  type SubordinateStatistics,
  TAP,
} from './types'

type MapContext = Context<KnowledgeMapState>

/** How many children of one node the map shows; the list has them all. */
const MOST_CONTENTS = 7
const MOST_GROUPS = 5

/** With `initData` only to know whether there are any; false after a failure. */
export async function subordinateList(
  { commit }: MapContext,
  { data, pageParams, initData }: { data?: MapNode; pageParams: PageParams; initData?: boolean },
): Promise<(Subordinate | (MapNode & Subordinate))[] | false> {
  // A mere check takes no turn and commits nothing, so it neither outdates the answers of an open
  // node nor touches `hasNextPage`.
  const isWanted = initData ? () => false : latest(TAP)
  try {
    const query = { ...pageParams, isRequired: 1 }
    const reply = await http.get<Page<Subordinate>>(api.subordinateList, query)
    const items = contentRows(commit, isWanted, reply, pageParams)
    // Without a node to hang them under, the plain rows are returned and the subordinate list
    // stays as it is.
    if (!data) return items
    const nodes = items.map((item) => subordinateNode(item, data))
    if (isWanted()) commit('SET_SUBORDINATE_TYPE_LIST', nodes)
    return nodes
  } catch {
    return false
  }
}

export async function subordinateListPage(
  { state, commit }: MapContext,
  { pageParams }: { pageParams: PageParams },
): Promise<Page<Subordinate> | false> {
  const isWanted = stillLatest(TAP)
  try {
    const reply = await http.get<Page<Subordinate>>(api.subordinateList, pageParams)
    // Page 1 replaces the list, later pages follow the rows that stand there when the reply comes.
    // They are added as records, not as nodes, so whoever reads the list can count only on the
    // fields of `Subordinate`.
    const before = pageParams.page === 1 ? [] : state.subordinateTypeList
    const more = contentRows(commit, isWanted, reply, pageParams)
    if (isWanted()) commit('SET_SUBORDINATE_TYPE_LIST', [...before, ...more])
    return reply
  } catch {
    return false
  }
}

export async function subStudySituation(
  { commit }: MapContext,
  { data }: { data: MapNode },
): Promise<void> {
  const isWanted = latest(TAP)
  const query = { memberId: data.name, isRequired: 1 }
  const statistics = await http.get<SubordinateStatistics>(api.subStudySituation, query)
  if (isWanted()) commit('SET_SUBORDINATE_TYPE_INFO', statistics)
}

interface Tag {
  id: Id
  name: string
}

/** The member's groups; with `initData` only to know whether there are any. False after a failure. */
export async function tagsEmit(
  { commit }: MapContext,
  { data, initData }: { data?: MapNode; initData?: boolean },
): Promise<Tag[] | MapNode[] | false> {
  const isWanted = initData ? () => false : latest(TAP)
  try {
    const tags = await askList<Tag>(api.tagsEmit)
    if (!data) return tags
    const { category } = data
    const nodes = tags.map((tag) => mapNode({ ...tag, kind: NodeKind.group, category }, tag))
    if (isWanted()) commit('SET_TAGS_TYPE_LIST', nodes)
    // The state has all the groups; the map gets the first five.
    return nodes.slice(0, MOST_GROUPS)
  } catch {
    return false
  }
}

interface CourseProgress extends MapContent {
  isRequired?: number
  finishStatus?: number
}

const requiredOf = (record: CourseProgress): MapContent => ({
  ...record,
  ...progressTexts(record),
  businessType: record.businessType ?? 0,
})

interface Required {
  configs: StudyConfig[] | null | undefined
  data: MapNode
}

async function requiredContent(
  commit: Commit,
  { configs, data }: Required,
  isWanted: () => boolean,
): Promise<MapNode[]> {
  // Configs with the ids 1 and 2 become '1,2'; null configs become an empty text.
  const ids = listOf(configs)
    .map(({ businessId }) => businessId)
    .join(',')
  // Requiring nothing is an answer too: the list is emptied without a request, or the rows of the
  // node opened before would stay.
  if (!ids) {
    if (isWanted()) commit('SET_CONTENT_LIST', [])
    return []
  }
  try {
    const records = await http.ask<(CourseProgress | null)[]>(api.postRelatedCourse, { ids })
    // The filter reads a field of each record, so it relies on `listOf` to have dropped the nulls.
    // Records without a `courseId` go as well, since that id becomes the node's name. Twelve
    // usable records give twelve rows and seven nodes.
    const nodes = listOf(records)
      .filter(({ courseId }) => courseId)
      .map((record) => contentNode(requiredOf(record), data))
    if (isWanted()) commit('SET_CONTENT_LIST', nodes)
    return nodes.slice(0, MOST_CONTENTS)
  } catch (failure) {
    if (isWanted()) commit('LOSE_CONTENT_LIST')
    // Passed on once the list is marked, so that the caller can tell a failure from a node that
    // requires nothing.
    throw failure
  }
}

/** The courses and subjects that a post, a job or a group requires. */
export const postRelatedCourse = ({ commit }: MapContext, required: Required): Promise<MapNode[]> =>
  requiredContent(commit, required, stillLatest(TAP))

export async function postRelated(
  { commit }: MapContext,
  { data }: { data: MapNode },
): Promise<MapNode[]> {
  // Taken once, before the first wait, and handed on. Taking a turn again for the second request
  // would make an outdated tap the latest one.
  const isWanted = latest(TAP)
  const post = await http.get<PostInfo>(addressOf(api.postRelatedInfo, data.name))
  if (isWanted()) commit('SET_POST_TYPE_INFO', post)
  const next = listOf(post.devPositions).map((one) =>
    mapNode({ ...one, kind: NodeKind.post, category: data.category, most: SHORT }, one),
  )
  // All `devPositions` come first, then at most seven contents. If the contents fail, the whole
  // call rejects and the positions aren't returned either.
  return [
    ...next,
    ...(await requiredContent(commit, { configs: post.studyConfigs, data }, isWanted)),
  ]
}

export async function positionRelated(
  { commit }: MapContext,
  { data }: { data: MapNode },
): Promise<MapNode[]> {
  const isWanted = latest(TAP)
  const job = await http.get<PostInfo>(addressOf(api.positionDetails, data.name))
  if (isWanted()) commit('SET_POSITION_TYPE_INFO', job)
  return requiredContent(commit, { configs: job.studyConfigs, data }, isWanted)
}

export async function groupRelated(
  { commit }: MapContext,
  { data }: { data: MapNode },
): Promise<MapNode[]> {
  const isWanted = latest(TAP)
  const { studyConfigs: configs } = await http.get<PostInfo>(addressOf(api.tagRelated, data.name))
  return requiredContent(commit, { configs, data }, isWanted)
}
