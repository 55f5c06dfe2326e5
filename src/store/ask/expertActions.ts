/*
 * Store actions around experts and what members do with posts: lists, details, follows, praise,
 * reports, rewards and subscriptions. None of them changes the store; each returns the promise of
 * its request, and showing the result in the lists is left to the caller. Many run inside masked,
 * which gets the context, and reads that need a record go through answered, so a text in its place
 * fails. Marks are made and taken away by the shared helpers of marks.
 */
import type { Markup } from '@/commons/html/plainText'
import { expert, indexApi, questionDetails } from '@/api/ask'
import { ownAskAPI } from '@/api/profile/ask'
import { type Fields, http } from '@/commons/network/http'
import { addressOf } from '../addressOf'
import { answered } from '../answered'
import { existing } from '../existing'
import { masked } from '../masked'
import { type Id, type Page, pageOfRows } from '../records'
import type { Context } from '../types'
import { followed, praised, unmarked } from './marks'
import type { Discussion, Expert, FeedItem, Mark, Post } from './records'
import { contentRow, discussionRow } from './rows'
import { sentAgain } from './sentAgain'
import type { TopicType } from './state'

interface Slice {
  start: number
  pageSize: number
}

export const getExpertList = (
  _: Context,
  wanted: Slice & { topicType: Id },
): Promise<Page<Expert>> => answered(http.get(expert.list, { ...wanted }))

/**
 * Asks for one fixed page of 20; there is no way to reach a further one from here.
 */
export const getFrontPageExpert = (_: Context): Promise<Page<TopicType>> =>
  answered(http.get(`${expert.frontPage}/?status=1&page=1&pageSize=20`))

export const getExpertDetails = (context: Context, id: Id): Promise<Expert> =>
  masked(context, () => answered(http.get<Expert>(addressOf(expert.details, id))).then(existing))

type OfExpert = Slice & {
  /** The expert's id as a member. */
  id: Id
}

/**
 * Shared by the two lists of an expert's page. The id is sent as expertMemberId, so { id: 5,
 * start: 0, pageSize: 20 } asks for 20 rows from 0 of member 5. The row function then turns each
 * record into a feed row marked as published.
 */
async function written<T>(
  url: string,
  { id, ...slice }: OfExpert,
  row: (record: T, options: { isPublished: true }) => FeedItem,
): Promise<Page<FeedItem>> {
  const reply = await answered(http.get<Page<T>>(url, { ...slice, expertMemberId: id }))
  return pageOfRows(reply, (record) => row(record, { isPublished: true }))
}

export const getExpertActive = (_: Context, wanted: OfExpert): Promise<Page<FeedItem>> =>
  written<Discussion>(expert.discuss, wanted, discussionRow)

export const getExpertArticles = (_: Context, wanted: OfExpert): Promise<Page<FeedItem>> =>
  written<Post>(expert.articles, wanted, contentRow)

type Marked = { id: Id; type: number }

/**
 * A follow names its target businessId and businessType, praise names it objectId and objectType.
 * The caller passes id and type for both.
 */
export const attentionExpertMessage = (_: Context, { id, type }: Marked): Promise<Mark> =>
  followed(expert.attention, { businessId: id, businessType: type })

/**
 * Uses the same base address as the follow itself, with only an id and no type.
 */
export const deleteActiveExpertMessage = (context: Context, id: Id): Promise<unknown> =>
  masked(context, () => unmarked(expert.attention, id))

export const pariseExpertMessage = (context: Context, { id, type }: Marked): Promise<Mark> =>
  masked(context, () => praised(expert.praise, { objectId: id, objectType: type }))

export const deletePariseExpertMessage = (context: Context, id: Id): Promise<unknown> =>
  masked(context, () => unmarked(expert.praise, id))

/** Closes a post. */
export const deleteExpertMessage = (context: Context, id: Id): Promise<unknown> =>
  masked(context, () => http.put(addressOf(ownAskAPI().expert.questionClose, id), { id }))

/** Opens a closed post again. */
export const activeExpertMessage = (context: Context, id: Id): Promise<unknown> =>
  masked(context, () => http.put(addressOf(ownAskAPI().expert.active, id), { id }))

/** Deletes a discussion from the first tab of an expert's page, a post from any other. */
export function discussExpertMessage(
  context: Context,
  { active, id }: { active: number; id: Id },
): Promise<unknown> {
  const { delDiscuss, delDuestion } = ownAskAPI().expert
  // Tab 0 alone picks the address for discussions, so moving the tabs about would delete from the
  // wrong kind.
  return masked(context, () => http.delete(addressOf(active === 0 ? delDiscuss : delDuestion, id)))
}

export interface Accusation {
  businessId: Id
  businessType: number
  /** The reason, "1" to "4". */
  type: string
  accuseNote: Markup
}

/**
 * Handed to sentAgain as the code of a report that was already made, as detailActions does with
 * its codes.
 */
const REPORTED_BEFORE = 70401

export const postReport = (context: Context, report: Accusation): Promise<unknown> => {
  const { businessId, businessType, type, accuseNote } = report
  // Only these four fields are sent, even if the object passed in carries more.
  const form = { businessId, businessType, type, accuseNote }
  return masked(context, () =>
    sentAgain(() => http.post(indexApi().reportUrl, form), [REPORTED_BEFORE]),
  )
}

/**
 * Praise is given here and taken back by deletePraise at one address, shareUrl. Neither runs
 * inside masked, unlike the pair for an expert's page.
 */
export const setPraise = (
  _: Context,
  { objectId, objectType }: { objectId: Id; objectType: number },
): Promise<Mark> => praised(indexApi().shareUrl, { objectId, objectType })

export const deletePraise = (_: Context, { id }: { id: Id }): Promise<unknown> =>
  unmarked(indexApi().shareUrl, id)

export const askFollow = (_: Context): Promise<unknown> => http.post(indexApi().askFollowUrl)

export const getUserAskMessageDatas = (
  _: Context,
): Promise<{ contentCount: number; expertCount: number; topicCount: number }> =>
  answered(http.get(indexApi().userAskMessageUrl))

/**
 * A random of 0 is sent as undefined, just as if it were left out. The reply may be a bare array
 * or a page, so the caller has to take both.
 */
export const getGroomExpertNumberUrl = (
  _: Context,
  { limit, random }: { limit: number; random?: number },
): Promise<Expert[] | Page<Expert>> =>
  answered(http.get(indexApi().groomExpertNumberUrl, { limit, random: random || undefined }))

/**
 * No codes are given to sentAgain here, unlike for a report.
 */
export const saveTopicAndExpertUrl = (context: Context, form: Fields): Promise<unknown> =>
  masked(context, () => sentAgain(() => http.post(indexApi().saveTopicAndExpertUrl, form)))

/**
 * Each field may be missing or null, so a reader has to check before showing the text or the
 * attachment.
 */
export interface SubscriptionNotes {
  /** Markup. */
  content?: string | null
  attachId?: string | null
  attachName?: string | null
}

export const getSubscribeSummary = (
  context: Context,
  params?: Fields,
): Promise<SubscriptionNotes> =>
  masked(context, () => answered(http.get(questionDetails().subscribeSummaryUrl, params)))

/**
 * Sent without sentAgain, so a failure goes through masked alone.
 */
export const postSubscribeSubmit = (context: Context, form: Fields): Promise<unknown> =>
  masked(context, () => http.post(questionDetails().subscribeSubmitUrl, form))

/** Opens a post for points: it may cost some each time. */
export const getJFPower = (_: Context, { id }: { id: Id }): Promise<unknown> =>
  http.put(addressOf(questionDetails().getJFPowerUrl, id), { id })

/**
 * The reply doesn't pass through answered, so a text is not turned away here and the caller must
 * check what it got.
 */
export const isReward = (context: Context, params: Fields): Promise<unknown> =>
  masked(context, () => http.get(questionDetails().isRewardUrl, params))
