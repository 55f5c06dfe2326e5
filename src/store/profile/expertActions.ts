/*
 * Sends the requests of the expert's corner: attention and praise, changes to questions, reports,
 * and the reading of details, counts and topics. Nothing here is committed to the store, so a
 * screen that shows a list has to bring it up to date itself after a change. Where a record is
 * chosen by its id, addressOf joins the id to the address, while getProfileExpertList and
 * delProfileQuestion use an address that the caller has already completed.
 */
import type { Markup } from '@/commons/html/plainText'
import { ownAskAPI } from '@/api/profile/ask'
import { addressOf } from '../addressOf'
import { askList } from '../askList'
import { type Fields, http } from '@/commons/network/http'
import type { Discussion, Expert, Mark, Post, Topic } from '../ask/records'
import type { TopicType } from '../ask/state'
import type { Id, Page } from '../records'
import type { Context } from '../types'

export interface OwnExpert extends Expert {
  /** 1: the member may act as an expert. */
  activeStatus?: number
  /** Changes of topics that wait for an administrator. */
  auditTopicCount?: number
}

/**
 * The id is required because the address is made from it. The whole form, id included, then goes
 * along as the body.
 */
type OfOne = Fields & { id: Id }
/**
 * A function, so that the addresses are looked up at each request and not once when the module
 * loads.
 */
const expert = () => ownAskAPI().expert

/** Any list of the expert's own, by its address with the query. */
export const getProfileExpertList = (
  _: Context,
  url: string,
): Promise<Page<Post> | Page<Discussion>> => http.get(url)

export const setProfileExpertAttention = (_: Context, follow: Fields): Promise<Mark> =>
  http.post(expert().attention, follow)

export const delProfileExpertAttention = (_: Context, id: Id): Promise<unknown> =>
  http.delete(addressOf(expert().attention, id))

export const setProfileExpertPraise = (_: Context, praise: Fields): Promise<Mark> =>
  http.post(expert().praise, praise)

export const delProfileExpertPraise = (_: Context, id: Id): Promise<unknown> =>
  http.delete(addressOf(expert().praise, id))

export const closeProfileQuestion = (_: Context, form: OfOne): Promise<unknown> =>
  http.put(addressOf(expert().questionClose, form.id), form)

export const activeProfileQuestion = (_: Context, form: OfOne): Promise<unknown> =>
  http.put(addressOf(expert().active, form.id), form)

/**
 * Adds nothing to the address, so it must already name the one question to delete.
 */
export const delProfileQuestion = (_: Context, { url }: { url: string }): Promise<unknown> =>
  http.delete(url)

export const setProfileReport = (
  _: Context,
  report: Fields & { accuseNote: Markup },
): Promise<unknown> => http.post(expert().accuse, report)

export const getProfileExpertDetail = (_: Context): Promise<OwnExpert> => http.get(expert().details)

export const getProfileExpertContentNumber = (_: Context): Promise<number> =>
  http.get(expert().contentNumber)

export const getProfileTags = (_: Context, query: Fields): Promise<TopicType[]> =>
  askList(expert().front, query)

export const getProfileTagsList = (_: Context, query: Fields): Promise<Topic[]> =>
  askList(expert().select, query)

/** The fields that the expert names, for an administrator to confirm. */
export const setProfileTopic = (_: Context, topics: Fields): Promise<unknown> =>
  http.post(expert().topicUpdate, topics)
