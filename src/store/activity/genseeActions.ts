/*
 * Sends the requests of live sessions and hands the answers back to the caller; nothing here
 * commits to the store. Failures reach the caller as rejections, except in `getCollect`, which
 * answers undefined instead. The invitation links are the one composed result: `getGenseeJoinId`
 * dispatches `attendeeJoinUrl` for the key and `getGenseeJoinUrl` for the two addresses, then adds
 * the join id to the outside one.
 */
import api from '@/api/activity'
import { askList } from '../askList'
import { courseAPI } from '@/api/study'
import { addressOf } from '../addressOf'
import { getQueryStringByUrl } from '@/commons/links/commonMethods'
import { convertShareUrlURL } from '@/commons/addresses/globalMethods'
import type { Markup } from '@/commons/html/plainText'
import { type Fields, http } from '@/commons/network/http'
import { kept } from '@/platform/storage'
import { type Id, type Page } from '../records'
import type { Context } from '../types'
import type { LiveJoinLinks, LiveRating } from './gensee'
import type {
  AttendeeJoin,
  LiveCard,
  LiveResourceItem,
  LiveRoomInfo,
  LiveSession,
} from './genseeTypes'

/* Each sends one request and tells nothing: its screen knows what to say. */

export const getScore = (_: Context, id: Id): Promise<{ score?: number | null } | null> =>
  http.get(addressOf(courseAPI().getScoreUrl, id))

export const submitScore = (_: Context, rating: LiveRating): Promise<unknown> =>
  http.post(courseAPI().submitScoreUrl, { ...rating })

/** Without those that are gone. */
export const getStudentBusiness = async (_: Context, id: Id): Promise<LiveResourceItem[]> =>
  (await askList<LiveResourceItem>(api.studentBusiness + id)).filter((one) => one.genseeBusiness)

export const relativeGensees = (_: Context, genseeId: Id): Promise<LiveCard[]> =>
  askList(api.relativeGensees, { genseeId })

/**
 * The id is appended to the address as it stands, without encoding.
 */
export const genseeReview = (_: Context, id: Id): Promise<LiveCard[]> => askList(api.review + id)

export const getSubStatus = (
  _: Context,
  id: Id,
): Promise<{ subStatus?: number | boolean | null }> => http.get(api.subStatus + id)

/**
 * Both subscription posts have an empty body, so the session is named in the address alone.
 */
const ofSession = (url: string, id: Id) => `${url}?genseeId=${encodeURIComponent(id)}`

export const submitSub = (_: Context, id: Id): Promise<unknown> =>
  http.post(ofSession(api.sub, id), {})

export const submitCancelSub = (_: Context, id: Id): Promise<unknown> =>
  http.post(ofSession(api.cancelSub, id), {})

/**
 * `tail` follows the address unchanged, so the caller supplies whatever separator or query it
 * needs.
 */
export const getTags = (_: Context, tail: string): Promise<{ id: Id; name: string }[]> =>
  askList(api.topic + tail)

/**
 * The favourite that an object is. Courses ask by this name too and expect no failure: then there is
 * no answer.
 */
export const getCollect = (_: Context, businessId: Id): Promise<{ id?: Id } | void> =>
  http.get<{ id?: Id }>(api.systemCollect, { businessId }).catch(() => undefined)

/**
 * Takes the id of the favourite itself, as `getCollect` or `saveCollect` answers it, not the
 * `businessId` of the object.
 */
export const delCollect = (_: Context, id: Id): Promise<unknown> =>
  http.delete(addressOf(api.systemCollect, id))

export const saveCollect = (_: Context, form: Fields): Promise<{ id: Id }> =>
  http.post(api.systemCollect, form)

export const getGenseeLoadTop = (
  _: Context,
  { page, pageSize, searchStatus }: { page: number; pageSize: number; searchStatus?: Id },
): Promise<Page<LiveSession>> => http.get(api.gensee, { page, pageSize, searchStatus })

export const establishGensee = (
  _: Context,
  form: Fields & { genseeDesc: Markup },
): Promise<LiveSession> => http.post(api.establishGensee, form)

/**
 * The id goes out twice: in the address and, as part of the form, in the body.
 */
export const editGensessById = (
  _: Context,
  form: Fields & { id: Id; genseeDesc: Markup },
): Promise<unknown> => http.put(api.editGensessById + form.id, form)

export const attendeeJoinUrl = (
  _: Context,
  { genseeId }: { genseeId: Id },
): Promise<AttendeeJoin> => http.get(api.attendeeJoinUrl, { genseeId })

/** Lets an outside viewer in by the session's key. The answer's `uid` is who they are there. */
export const secretKeyCheck = (_: Context, form: Fields & { id: Id }): Promise<{ uid?: string }> =>
  http.post(api.secretKeyCheck + form.id, form)

/** On a desktop the links are relative to the site. */
export async function getGenseeJoinUrl(
  _: Context,
  { genseeId }: { genseeId: Id },
): Promise<LiveJoinLinks> {
  // For session 12 the path is `/#/activity/gensee-share/12`; `convertShareUrlURL` decides what
  // stands before it.
  const shared = convertShareUrlURL(`/#/activity/gensee-share/${genseeId}`)
  const { companyId } = kept<{ companyId?: string }>('APP_CONFIG_INFO') ?? {}
  // Without a kept company id the parameter is left out altogether, rather than sent empty.
  const company = companyId ? `&company_id=${companyId}` : ''
  // Only the first `/share/` is replaced, and `gensee-share/` doesn't match because a hyphen
  // precedes it. The company is added after the replacement, so its id can't be altered by it.
  // Session 12 of company c1 gives a link ending in `gensee-share/12?genseeflag=1&company_id=c1`.
  const insiderUrl = `${shared}?genseeflag=1`.replace('/share/', '/wechat/') + company
  // Extends the insider link, which already has a query, so further parameters are joined with
  // `&`.
  return { insiderUrl, outsideUrl: `${insiderUrl}&shareFrom=outside` }
}

/** The links with the outside viewers' key. */
export async function getGenseeJoinId(
  { dispatch }: Context,
  live: { genseeId: Id },
): Promise<LiveJoinLinks & { attendeeToken: string }> {
  // Asked first: if the server refuses, the action rejects before any link is composed.
  const { attendeeJoinUrl: address, attendeeToken } = await dispatch('attendeeJoinUrl', live)
  const { insiderUrl, outsideUrl } = await dispatch('getGenseeJoinUrl', live)
  // The join id is the second part between underscores: `id=a_b_c` gives `b`. A missing `id`, or
  // one without an underscore, leaves it undefined.
  const [, joinId] = getQueryStringByUrl('id', address)?.split('_') ?? []
  // Without this an outsider would get a link ending in `joinId=undefined`.
  if (!joinId) throw new Error('the join address names no join id')
  return { insiderUrl, outsideUrl: `${outsideUrl}&joinId=${joinId}`, attendeeToken }
}

/** `uid` names a viewer who has no session. */
export async function liveRtcInfo(
  _: Context,
  { id, uid }: { id: Id; uid?: string | undefined },
): Promise<LiveRoomInfo> {
  const info = await http.get<LiveRoomInfo>(api.liveRtcInfo + id, { uid }, { once: true })
  // The messaging service knows its rooms by texts alone.
  const chatRoomId = String(info.chatRoomId ?? '')
  // Overrides only the room id of the answer: 7 becomes `'7'`, and a missing one becomes an empty
  // text, so the field is a string in each case.
  return { ...info, chatRoomId }
}

/**
 * Expects the ids already joined into one text, unlike actions that take an array.
 */
export const getExamInfo = (_: Context, ids: string): Promise<(Fields & { id: Id })[]> =>
  askList(courseAPI().basicExamByIds, { ids })
