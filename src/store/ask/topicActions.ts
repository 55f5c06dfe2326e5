/*
 * Reads topics, their types, their feeds and the tags of articles, and adds tags of the member's
 * own. Some functions commit what they read, others only hand it to the caller, who then keeps it.
 * Pages of topics go through `topics`, which has `marked` derive `isAttention`, and feeds go
 * through `feed` or are built from bare posts. A failed request rejects, except in `getHotTags`
 * and `getTagType`, which resolve with false, and in `bringFollow`, which goes on without a follow
 * record.
 */
import { questionAPI, indexApi, topicSquare } from '@/api/ask'
import { askList } from '../askList'
import { ownAskAPI } from '@/api/profile/ask'
import { addressOf } from '../addressOf'
import { toast } from '@/commons/screen/feedback'
import { type Fields, http } from '@/commons/network/http'
import { texts } from '@/i18n'
import { answered } from '../answered'
import { existing } from '../existing'
import { latest } from '../latest'
import { masked } from '../masked'
import { allPages } from '../allPages'
import { type Id, type Listed, type Page, listOf, pageOfRows, sameId } from '../records'
import { sentOnce } from '../sentOnce'
import type { Context } from '../types'
import type { FeedItem, Mark, Post, Topic } from './records'
import { contentRow } from './rows'
import type { AskState, TopicType } from './state'
import { told } from './told'

type AskContext = Context<AskState>

interface TypesWanted {
  /** 1: in use. */
  status: number
  page: number
  pageSize: number
}

/** All of them, in pages of the wanted size. */
const typesOf = ({ status, pageSize }: TypesWanted): Promise<TopicType[]> =>
  allPages<TopicType>(
    (wanted) => answered(http.get(topicSquare().topicSquareTypeUrl, { status, ...wanted })),
    { pageSize },
  )

export async function getTopicSquareType(
  { commit }: AskContext,
  wanted: TypesWanted,
): Promise<void> {
  // The commit waits for the whole list, so a failure rejects and leaves the types that the state
  // had.
  commit('SET_TOPICSQUARE_TYPE', await typesOf(wanted))
}

export async function getTopicSquareMenuDatas(
  { commit }: AskContext,
  wanted: TypesWanted,
): Promise<void> {
  commit('SET_TOPIC_MENU_LIST', await typesOf(wanted))
}

/**
 * The flag follows from the id alone and replaces one that came with the topic: an `attention` of
 * { id: 7 } gives true, while null or a record without an id gives false.
 */
const marked = (topic: Topic): Topic => ({
  ...topic,
  isAttention: Boolean(topic.attention?.id),
})

const topics = async (url: string, wanted: Fields): Promise<Page<Topic>> =>
  pageOfRows(await answered(http.get<Page<Topic>>(url, wanted)), marked)

interface Slice {
  start: number
  pageSize: number
}

/**
 * Leaves the state alone, so several callers can read different types at once without disturbing
 * each other, unlike `getTopicSquareListDatas`.
 */
export const getTopicSquareList = (
  _: AskContext,
  { id, start, pageSize }: Slice & { id: Id },
): Promise<Page<Topic>> => topics(topicSquare().topicSquareListUrl, { typeId: id, start, pageSize })

/** The same for the home's tab, which stands in two places. */
export async function getTopicSquareListDatas(
  { commit }: AskContext,
  { id, start, pageSize }: Slice & { id: Id },
): Promise<Page<Topic>> {
  // Must be taken before the request. If the member switches to another type meanwhile, the later
  // call makes this one unwanted, and its late answer can't replace the newer list. The caller
  // still gets the page.
  const isWanted = latest('topicList')
  const datas = await topics(topicSquare().topicSquareListUrl, { typeId: id, start, pageSize })
  if (isWanted()) commit('ASK_SET_TOPIC_LIST', { start, datas })
  return datas
}

/** Topics that the member follows. */
export const getMyAttentionTopic = (
  context: AskContext,
  { id, ...wanted }: { id: Id; page: number; pageSize: number; timeOrder: string },
): Promise<Page<Topic>> =>
  masked(context, () => topics(ownAskAPI().myAsk.myAttentionTopicUrl, { typeId: id, ...wanted }))

export const searchTopic = (
  _: AskContext,
  wanted: { name: string; page: number; pageSize: number },
): Promise<Page<Topic>> => topics(topicSquare().topicSquareSearchUrl, wanted)

/**
 * The order matters: `marked` reads the follow record that `bringFollow` may have to fetch, so a
 * followed topic would show as not followed if they changed places. A failure of the topic's own
 * request is shown by `told` and still rejects.
 */
export const getTopicSquareDetail = (_: AskContext, id: Id): Promise<Topic> =>
  told(
    answered(http.get<Topic>(addressOf(topicSquare().topicSquareDetailUrl, id)))
      .then(existing)
      .then(bringFollow)
      .then(marked),
  )

/** Some back ends leave the follow record out of the topic's own. */
async function bringFollow(topic: Topic): Promise<Topic> {
  // Looks for the field, not for its value: an `attention` of null already says that the member
  // doesn't follow, and needs no second request.
  if ('attention' in topic) return topic
  const url = topicSquare().topicSquareIsAttentionUrl
  // The topic matters more than its follow record: if this request fails, `attention` is null and
  // the topic opens as not followed.
  const attention = await answered(http.get<Mark>(url, { businessId: topic.id })).catch(() => null)
  return { ...topic, attention }
}

/** The member's follow record of a topic; without an id there is none. */
export const getTopicIsAttention = (_: AskContext, id: Id): Promise<Mark> =>
  answered(http.get(topicSquare().topicSquareIsAttentionUrl, { businessId: id }))

type OfTopic = Slice & { topicId: Id }

/**
 * For addresses that answer with finished feed rows; `getTopicWaitReply` gets bare posts and can't
 * use it.
 */
const feed = async (url: string, wanted: OfTopic): Promise<Page<FeedItem>> =>
  pageOfRows(await answered(http.get<Page<FeedItem>>(url, { ...wanted })))

export const getTopicTrend = (_: AskContext, wanted: OfTopic): Promise<Page<FeedItem>> =>
  feed(topicSquare().topicTrendUrl, wanted)

export const getTopicArticle = (_: AskContext, wanted: OfTopic): Promise<Page<FeedItem>> =>
  feed(topicSquare().topicArticleShareUrl, wanted)

/** Questions that nobody has discussed yet. */
export async function getTopicWaitReply(_: AskContext, wanted: OfTopic): Promise<Page<FeedItem>> {
  const reply = await answered(http.get<Page<Post>>(topicSquare().topicWaitReplyUrl, { ...wanted }))
  // A post with id 5 and type 1 becomes a row with id 5, businessId 5 and businessType 1, and
  // stands in it as `question`.
  return pageOfRows(reply, contentRow)
}

export const getTopicHotQuestions = (
  _: AskContext,
  wanted: { topicIds: string; type: number; pageSize: number },
): Promise<Listed<Post>> => answered(http.get(topicSquare().topicHotQuesUrl, wanted))

/**
 * A `random` of 0 counts as none and goes along as undefined.
 */
export const getGroomTopicNumberUrl = (
  _: AskContext,
  { page, pageSize, random }: { page: number; pageSize: number; random?: number },
): Promise<Page<Topic>> =>
  topics(indexApi().groomTopicNumberUrl, { page, pageSize, random: random || undefined })

/** Resolves with whether they came. */
export async function getHotTags({ commit }: AskContext): Promise<boolean> {
  const wanted = { type: 8, limit: 10, group: '' }
  // Only a failure gives undefined. An empty list is truthy, so it is committed and resolves with
  // true, whereas a failure keeps the tags that were there.
  const found = await askList<Topic>(questionAPI().articleHotTags, wanted).catch(() => undefined)
  if (found) commit('SET_ARTICLE_TAGS', listOf(found))
  return Boolean(found)
}

/** Resolves with whether they came. */
export async function getTagType({ commit }: AskContext): Promise<boolean> {
  // Asks `http` directly, so a reply of null also counts as not come: nothing is committed and the
  // result is false.
  const found = await http
    .get<TopicType[]>(questionAPI().articleTagTypes, { status: 1 })
    .catch(() => undefined)
  if (found) commit('SET_ARTICLE_TAG_TYPES', listOf(found))
  return Boolean(found)
}

export const getTotalTags = async (
  _: AskContext,
  { typeId = '', topicName = '' }: { typeId?: Id; topicName?: string },
): Promise<Topic[]> =>
  listOf(await answered(http.get<Topic[]>(questionAPI().articleTotalTags, { typeId, topicName })))

/** Makes a tag of the member's own and chooses it. */
export async function addArticleTag(
  { state, commit }: AskContext,
  form: { name: string },
): Promise<Topic> {
  // `sentOnce` hands over the `requestId` that is posted beside the form. Nothing is chosen before
  // the tag has come back, because its id is needed below.
  const tag = (await sentOnce({
    about: ['tag'],
    content: form,
    post: (requestId) =>
      answered(http.post<Topic>(questionAPI().articleTagAdd, { ...form, requestId })),
  }))!
  // The tag that comes back may be among the chosen ones already. That one is deleted first, so
  // the same id isn't set on top of itself.
  if (state.tabelItems.some(({ id }) => sameId(id, tag.id))) commit('DELETE_TABEL_ITMES', tag)
  commit('SET_TABEL_ITEMS', tag)
  void toast(texts.profileStrings.tagAdded)
  return tag
}
