/*
 * Loads what the "more" screens and the detail views behind the home page show. The loaders of
 * lists and of the banner's article take a token from `latest` before they ask and commit only if
 * it still holds once the reply is there; the caller gets the reply either way. Failures pass on
 * to the caller, except in the loader of a recommended topic's courses, which ends them in a
 * warning. News details and business modules are only returned and leave the store as it is.
 */
import { askList } from '../askList'
import businessAPI from '@/api/business'
import { indexApi } from '@/api/home'
import { addressOf } from '../addressOf'
import { toast } from '@/commons/screen/feedback'
import { http } from '@/commons/network/http'
import { texts } from '@/i18n'
import { existing } from '../existing'
import { latest } from '../latest'
import { logged } from '../logged'
import { masked } from '../masked'
import { memberOf } from './lists'
import type {
  Article,
  BusinessModule,
  HomeContext,
  HomeNewsItem,
  HotItem,
  RankStudyItem,
} from './types'
import { type Page, listOf } from '../records'

/** A whole ranking of the member's organisation; a visitor gets that of the page shown. */
export async function getHomeRankMore(
  { state, commit }: HomeContext,
  { regionCode, size, dataRange }: { regionCode: string; size: number; dataRange?: number },
): Promise<HotItem[]> {
  // The key 'hot' is shared with `getHomeRank` for its type "more", as both fill the same list.
  // The token has to be taken before the request, or a slow earlier reply could pass for the
  // latest.
  const isWanted = latest('hot')
  // A member whose record names no root organisation gets `homeNewId` too, not only a visitor.
  const organizationId = memberOf(state)?.rootOrganization?.id ?? state.homeNewId
  const asked = { size, type: dataRange, organizationId }
  const list = await logged('more hot', askList<HotItem>(rankingAddress(regionCode), asked))
  if (isWanted()) commit('HOME_SET_MORE_HOT_DATAS', list)
  return list
}

/** These codes aren't those of the modules: "rank-topic" stands for questions here. */
function rankingAddress(regionCode: string): string {
  const api = indexApi()
  if (regionCode === 'rank-knowledge') return api.homeHotKnowledge_URL
  return regionCode === 'topic' ? api.homeHotTopic_URL : api.homeHotQuestion_URL
}

/** A page of the news module's list; `type` 1 replaces what is there. */
export async function getNewMore(
  { commit }: HomeContext,
  asked: { moduleHomeConfigId: string; size: number; page: number; type?: number },
): Promise<Page<HomeNewsItem>> {
  const isWanted = latest('news')
  const { moduleHomeConfigId, size: pageSize, page, type } = asked
  const reply = await logged(
    'more news',
    http.get<Page<HomeNewsItem>>(indexApi().homeNewMore_URL, {
      moduleHomeConfigId,
      pageSize,
      page,
    }),
  )
  const items = listOf(reply)
  if (!isWanted()) return reply
  commit(type === 1 ? 'HOME_SET_MORE_NEW_DATAS' : 'HOME_SET_MORE_NEW_DATAS_DETAILS', items)
  return reply
}

/**
 * `existing` runs within the promise that `logged` is given, so a rejection from it is treated
 * like one of the request itself.
 */
export const getNewDetails = (_: HomeContext, id: string): Promise<HomeNewsItem> =>
  logged('news', http.get<HomeNewsItem>(indexApi().homeNewDetails_URL, { id }).then(existing))

/** The article behind a banner. */
export async function getHomeAdvertDetails(
  { commit }: HomeContext,
  { id }: { id: string },
): Promise<Article> {
  const isWanted = latest('article')
  const url = addressOf(indexApi().homeAdvertUrl, id)
  const article = await logged('advertisement', http.get<Article>(url).then(existing))
  if (isWanted()) commit('HOME_SET_ARTICLE_TEMPLATE', article)
  return article
}

/** The courses of a recommended topic. */
export async function getHomeGuessYouLikeTopicDatas(
  context: HomeContext,
  { id, index }: { id: string; index: number },
): Promise<void> {
  const url = addressOf(indexApi().homeGuessYouLickTopic_URL, id)
  // A failure, of the request or of the commit, stops here: the promise still resolves, so a
  // caller can't tell from it whether courses came.
  try {
    const datas = await masked(context, () => askList<RankStudyItem>(url))
    context.commit('HOME_SET_GUESS_YOU_LIKE_TOPIC_DATAS', { index, datas })
  } catch (failure) {
    console.warn('course-info/topic:', (failure as Error).message)
  }
}

export async function setHomeMoreTitle({ commit }: HomeContext, title: string): Promise<void> {
  commit('HOME_SET_MORE_TITLE', title)
}

export const developing = (_: HomeContext): Promise<void> =>
  toast(texts.componentsStrings.notBuilt, 2000)

export const getBusinessModules = (
  _: HomeContext,
  homeConfigId: string,
): Promise<BusinessModule[]> =>
  askList(businessAPI.homebusinessConUrl, { homeConfigId, clientType: 2 })
