/*
 * Builds the first level of the map. Four loaders run side by side: three add to one array of
 * roots that already holds the two fixed ones, the fourth fills the course statistics. Each
 * rejects when its data can't be had, and once all have settled the array is committed in one go.
 * A late load is dropped if a newer one has begun.
 */
import api from '@/api/knowledgeMap'
import { HttpFailure, http } from '@/commons/network/http'
import { knownMemberId } from '@/commons/session/memberKnown'
import { addressOf } from '../addressOf'
import { latest } from '../latest'
import type { Id } from '../records'
import type { Context } from '../types'
import { mapNode } from './nodes'
import type { KnowledgeMapState } from './store'
import { type CourseStatistics, type Legends, type MapNode, NodeKind } from './types'

type MapContext = Context<KnowledgeMapState>

interface Named {
  id?: Id
  name?: string
}
interface BasicInfo {
  majoyPosition?: Named | null
  job?: Named | null
}

/**
 * Answers with a word instead of rejecting, so a caller has to compare before it reads any field.
 */
export async function getBasicInfo(
  _: MapContext,
  { memberId }: { memberId: Id },
): Promise<BasicInfo | 'error'> {
  try {
    return await http.get<BasicInfo>(addressOf(api.basicInfo, memberId))
  } catch {
    return 'error'
  }
}

const fixedRoot = (label: string, disType: number, category: number): MapNode => ({
  name: label,
  showName: label,
  disType,
  category,
})

/** How many subordinates are asked for to know whether there are any. */
const FIRST_SUBORDINATES = { page: 1, pageSize: 7 }

/**
 * Loads the roots, and tells whether all are known. What can't be loaded is missing; the two that every member
 * has are always there.
 */
export async function mapTemplateInit(
  { commit, dispatch }: MapContext,
  { legendsData }: { legendsData: Legends },
): Promise<boolean> {
  // A key of its own: a new load outdates an earlier load of the roots, but not a tap on a node.
  const isWanted = latest('knowledgeMap')
  const { content, interested, tags, subordinate } = NodeKind
  const roots = [
    fixedRoot('学习内容', content, legendsData.content),
    fixedRoot('猜你感兴趣', interested, legendsData.interested),
  ]

  async function addPosts() {
    const memberId = await knownMemberId()
    const info = await dispatch('getBasicInfo', { memberId })
    // Turned back into a rejection, so that the final result counts it as a failure.
    if (info === 'error') throw new HttpFailure(0)
    const { majoyPosition, job } = info
    const { post, position } = NodeKind
    const add = (
      record: Named | null | undefined,
      kind: number,
      field: string,
      category: number,
    ) => {
      const { id, name } = record ?? {}
      // Without an id there is no node. The whole record stays on the node under its own field
      // name.
      if (id) roots.push(mapNode({ id, name, kind, category }, { [field]: record }))
    }
    add(majoyPosition, post, 'majoyPosition', legendsData.post)
    add(job, position, 'job', legendsData.position)
  }
  async function readStatistics() {
    const statistics = await http.get<CourseStatistics | null>(api.getCourseDetails)
    if (isWanted()) commit('SET_CONTENT_TYPE_INFO', statistics ?? {})
  }
  const addIfAny = async (found: Promise<unknown[] | false>, root: MapNode) => {
    const rows = await found
    // False is a failure and has to show in the result; an empty array only means that this root
    // isn't needed.
    if (!rows) throw new HttpFailure(0)
    if (rows.length) roots.push(root)
  }
  const first = { pageParams: FIRST_SUBORDINATES, initData: true }
  // `Promise.all` would give up at the first failure, before the other roots are in. Behind the
  // fixed two, roots stand in order of arrival.
  const answers = await Promise.allSettled([
    addPosts(),
    readStatistics(),
    addIfAny(
      dispatch('subordinateList', first),
      fixedRoot('下属', subordinate, legendsData.subordinate),
    ),
    addIfAny(dispatch('tagsEmit', { initData: true }), fixedRoot('群组', tags, legendsData.tags)),
  ])
  if (isWanted()) commit('SET_MAP_TEMPLATE_DATA', roots)
  return answers.every(({ status }) => status === 'fulfilled')
}
