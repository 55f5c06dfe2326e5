/*
 * Asks the back end for what concerns the member's questions, articles, answers, subscriptions and
 * rewards. No action here commits anything: the context goes unused, and callers keep the returned
 * promise's result themselves. Addresses from `ownAskAPI()` are looked up at each request instead
 * of once on loading. Lists meant for the feed pass through `rowsOf`, which turns records into
 * `FeedItem`s; the others come back as the back end sent them.
 */
import type { Markup } from '@/commons/html/plainText'
import { expert } from '@/api/ask'
import { ownAskAPI } from '@/api/profile/ask'
import { addressOf } from '../addressOf'
import type { Time } from '@/commons/format/time'
import { type Fields, http } from '@/commons/network/http'
import type { Author, Discussion, Expert, FeedItem, Post } from '../ask/records'
import { contentRow, discussionRow } from '../ask/rows'
import type { TopicType } from '../ask/state'
import { type Id, type Page, pageOfRows } from '../records'
import type { Context } from '../types'

interface PageWanted {
  page: number
  pageSize: number
}

/** How much of each the member follows. */
export interface FollowCounts {
  contentCount?: number
  topicCount?: number
  expertCount?: number
}

export interface Subscription {
  id: Id
  /** Of the expert, whose record this may be itself. */
  expertId?: Id | null
  member?: Author | null
  introduce?: string | null
  questionCount?: number
  recentlyPublishTime?: Time
}

export interface RewardRow {
  id: Id
  /** The giver. */
  member?: Author | null
  /** The receiver. */
  rewardMember?: Author | null
  /** Of what was rewarded. */
  businessId?: Id | null
  businessType?: number
  title?: string
  createTime?: Time
  integral?: number
}

/**
 * Waits for the page, then lets `row` convert its records. A failed request rejects here too, so
 * callers have to handle it.
 */
const rowsOf = async <T>(reply: Promise<Page<T>>, row: (record: T) => FeedItem) =>
  pageOfRows(await reply, row)

export const getFollowAllDatas = (_: Context): Promise<FollowCounts> =>
  http.get(ownAskAPI().myAsk.getFollowAllUrl)

/** The topics that the member manages. */
export const topicmanager = (_: Context): Promise<Page<unknown> | unknown[]> =>
  http.get(ownAskAPI().myAsk.topicmanagerUrl)

/**
 * The order is fixed to `desc` here; callers choose only the page and its size.
 */
export const getFollowContentDatas = (
  _: Context,
  { page, pageSize }: PageWanted,
): Promise<Page<FeedItem>> =>
  rowsOf(
    http.get<Page<Post>>(ownAskAPI().myAsk.getFollowContentUrl, {
      page,
      pageSize,
      timeOrder: 'desc',
    }),
    contentRow,
  )

/**
 * The place in this list is given as `start`, where the neighbouring lists take `page`; it is sent
 * under that name.
 */
export const getFollowMyQuestionDatas = (
  _: Context,
  { start, pageSize }: { start: number; pageSize: number },
): Promise<Page<FeedItem>> =>
  rowsOf(
    http.get<Page<Post>>(ownAskAPI().myAsk.getFollowMyQuestionUrl, { start, pageSize }),
    contentRow,
  )

/**
 * These rows stay plain `Post` records without `contentRow`, so they can't be used where a
 * `FeedItem` is needed.
 */
export const getFollowMyArticleDatas = (
  _: Context,
  { page, pageSize }: PageWanted,
): Promise<Page<Post>> => http.get(ownAskAPI().myAsk.getFollowMyArticleUrl, { page, pageSize })

export const getFollowMyAnswerDatas = (
  _: Context,
  { page, pageSize }: PageWanted,
): Promise<Page<FeedItem>> =>
  rowsOf(
    http.get<Page<Discussion>>(ownAskAPI().myAsk.getFollowMyAnswerUrl, { page, pageSize }),
    discussionRow,
  )

export const getMySubscribe = (_: Context, query: Fields): Promise<Page<Subscription>> =>
  http.get(ownAskAPI().myAsk.mySubscribeUrl, query)

/**
 * The id goes into the address and into the body as well.
 */
export const closeSomeOneMessage = (_: Context, { id }: { id: Id }): Promise<unknown> =>
  http.put(addressOf(ownAskAPI().myAsk.closeSomeOneMessageUrl, id), { id })

export const reportResult = (
  _: Context,
  report: Fields & { accuseNote: Markup },
): Promise<unknown> => http.post(ownAskAPI().expert.accuse, report)

/**
 * The query is part of the address, so this asks for the first page of 20 and has no way to reach
 * further ones.
 */
export const getFrontPage = (_: Context): Promise<Page<TopicType>> =>
  http.get(`${expert.myfrontPage}/?status=1&page=1&pageSize=20`)

/** The experts whom the member follows. */
export const expertList = (_: Context, query: Fields): Promise<Page<Expert>> =>
  http.get(expert.myExpert, query)

export const getMyRewardIntegral = (
  _: Context,
): Promise<{ received?: number; given?: number } | undefined> =>
  http.get(ownAskAPI().myReward.getRewardIntegralUrl)

export const getReceivedAndGivenList = (
  _: Context,
  { type, ...query }: Fields,
): Promise<Page<RewardRow>> => {
  // `type` only picks the address and isn't sent: `{ type: 'received', page: 1 }` asks the
  // received list with `{ page: 1 }`. Every other value, a missing one included, leads to the
  // given list.
  const { getReceivedRewardUrl, getGivenRewardUrl } = ownAskAPI().myReward
  return http.get(type === 'received' ? getReceivedRewardUrl : getGivenRewardUrl, query)
}
