/*
 * Loads the hot topics that the search offers. They come either straight as a list, or in two
 * steps: first the ids of what is popular of one kind, then the topics with their names for those
 * ids. All loads share one key, so of several that overlap only the latest fills the list in the
 * state.
 */
import { askList } from '../askList'
import { listOf } from '@/store/records'
import { indexApi } from '@/api/home'
import { latest } from '../latest'
import type { Context } from '../types'
import type { SearchState } from './searchState'
import type { HotTopic } from './searchTypes'

type SearchContext = Context<SearchState>

/**
 * The key has to be the same in each loader, as they all write the same field.
 */
const LIST = 'hot topics of the search'

export async function getHotTopicDatas(
  { commit }: SearchContext,
  wanted: { limit: number; organizationId?: string | undefined },
): Promise<HotTopic[]> {
  const isLatest = latest(LIST)
  const topics = await askList<HotTopic>(indexApi().homeHotTopicDatas_URL, wanted)
  // An overtaken answer is still returned to its caller, but doesn't replace the newer list.
  if (isLatest()) commit('SEARCH_SET_HOT_TOPIC_DATAS', topics)
  return topics
}

const SOURCES = {
  course: 'homeHotTopicCourseDatas_URL',
  subject: 'homeHotTopicSubjectDatas_URL',
  knowledge: 'homeHotTopicKnowledgeDatas_URL',
} as const
export type PopularKind = keyof typeof SOURCES

/**
 * Brings ids only; the names come from `getHotTopicTrueDatas`.
 */
const popular = (kind: PopularKind) => askList<{ id: string }>(indexApi()[SOURCES[kind]])

/** The topics of what is popular of one kind, once they have their names. */
export const getPopularTopics = async (
  { dispatch }: SearchContext,
  kind: PopularKind,
): Promise<HotTopic[]> =>
  dispatch(
    'getHotTopicTrueDatas',
    (await popular(kind)).map(({ id }) => id),
  )

/** The same, without waiting for the names. */
const topicsOf =
  (kind: PopularKind) =>
  async ({ dispatch }: SearchContext): Promise<{ id: string }[]> => {
    const isLatest = latest(LIST)
    const found = await popular(kind)
    const ids = found.map(({ id }) => id)
    // Without them, the topics shown before stay.
    if (isLatest()) dispatch('getHotTopicTrueDatas', ids).catch(() => {})
    return found
  }

export const getHotTopicCourseDatas = topicsOf('course')
export const getHotTopicSubjectDatas = topicsOf('subject')
export const getHotTopicKnowledgeDatas = topicsOf('knowledge')

export async function getHotTopicTrueDatas(
  { commit }: SearchContext,
  ids: string[],
): Promise<HotTopic[]> {
  const isLatest = latest(LIST)
  // The ids are joined first and encoded as one value: 'a' and 'b' become `ids=a%2Cb`.
  const url = `${indexApi().homeHotTopicGetTrueDatas_URL}?ids=${encodeURIComponent(ids.join(','))}`
  const reply = await askList<HotTopic>(url)
  const topics = listOf(reply)
  if (isLatest()) commit('SEARCH_SET_HOT_TOPIC_DATAS', topics)
  return topics
}
