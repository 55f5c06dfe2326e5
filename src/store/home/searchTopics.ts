import { askList } from '../askList'
import { listOf } from '@/store/records'
import { indexApi } from '@/api/home'
import { latest } from '../latest'
import type { Context } from '../types'
import type { SearchState } from './search'
import type { HotTopic } from './searchTypes'

type SearchContext = Context<SearchState>

const LIST = 'hot topics of the search'

export async function getHotTopicDatas(
  { commit }: SearchContext,
  wanted: { limit: number; organizationId?: string | undefined },
): Promise<HotTopic[]> {
  const isLatest = latest(LIST)
  const topics = await askList<HotTopic>(indexApi().homeHotTopicDatas_URL, wanted)
  if (isLatest()) commit('SEARCH_SET_HOT_TOPIC_DATAS', topics)
  return topics
}

type Source =
  'homeHotTopicCourseDatas_URL' | 'homeHotTopicSubjectDatas_URL' | 'homeHotTopicKnowledgeDatas_URL'

/** The topics of what is popular of one kind. */
const topicsOf =
  (source: Source) =>
  async ({ dispatch }: SearchContext): Promise<{ id: string }[]> => {
    const isLatest = latest(LIST)
    const popular = await askList<{ id: string }>(indexApi()[source])
    const ids = popular.map(({ id }) => id)
    // Without them, the topics shown before stay.
    if (isLatest()) dispatch('getHotTopicTrueDatas', ids).catch(() => {})
    return popular
  }

export const getHotTopicCourseDatas = topicsOf('homeHotTopicCourseDatas_URL')
export const getHotTopicSubjectDatas = topicsOf('homeHotTopicSubjectDatas_URL')
export const getHotTopicKnowledgeDatas = topicsOf('homeHotTopicKnowledgeDatas_URL')

export async function getHotTopicTrueDatas(
  { commit }: SearchContext,
  ids: string[],
): Promise<HotTopic[]> {
  const isLatest = latest(LIST)
  const url = `${indexApi().homeHotTopicGetTrueDatas_URL}?ids=${encodeURIComponent(ids.join(','))}`
  const reply = await askList<HotTopic>(url)
  const topics = listOf(reply)
  if (isLatest()) commit('SEARCH_SET_HOT_TOPIC_DATAS', topics)
  return topics
}
