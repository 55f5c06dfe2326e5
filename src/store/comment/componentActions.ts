/*
 * Store actions that each send a request for a component and hand back what it brings. Most go
 * through masked, which gets the context and a function that sends the request; the two that name
 * their context `_` call the network directly. Nothing is committed or caught here, so the
 * component has to deal with a rejected request itself.
 */
import activityAPI from '@/api/activity'
import commentAPI from '@/api/comment'
import loginAPI from '@/api/login'
import { courseAPI } from '@/api/study'
import { sysAPI } from '@/api/sys'
import { addressOf } from '../addressOf'
import type { Markup } from '@/commons/html/plainText'
import { type Fields, http } from '@/commons/network/http'
import { askList } from '../askList'
import { masked } from '../masked'
import type { Context } from '../types'
import { type Id, type Listed, listOf } from '../records'

/**
 * A score of 8550 stands for 85.5. An empty score means not marked yet and differs from 0, so test
 * for null and undefined, not for falsy.
 */
export interface ExamAttempt {
  id: Id
  startTime: number
  /** Empty while the attempt is open. */
  submitTime?: number | null
  status: number
  /** In hundredths; empty until the paper is marked. */
  score?: number | null
}

/** The signed-in member's rating of an object. */
export interface Rating {
  /** In tenths of a ten-point score; empty before the first rating. */
  score?: number | null
}

/** An organisation's words for one way of sharing. */
export interface ShareTemplate {
  code: string
  content: string
}

export interface Announcement {
  id: Id
  title: string
  content: string
  /** On whatever device. */
  isRead?: number
}

/* Each sends one request and tells nothing: its component knows what to say. */

export const componentsCanPraise = (context: Context, form: Fields): Promise<{ id?: Id }> =>
  masked(context, () => http.post(commentAPI.praiseUrl, form))

export const componentsCancelPraise = (context: Context, id: Id): Promise<unknown> =>
  masked(context, () => http.delete(addressOf(commentAPI.cancelPraiseUrl, id)))

/**
 * Renames fields for the back end: memberId goes out as toMemberId, objType as objectType,
 * replayContent as content. A field added to the parameter is not sent until the body names it
 * too. This goes past postOnce and leaves the store's list as it is.
 */
export function componentsResultCommit(
  context: Context,
  reply: {
    memberId: Id
    commentId: Id
    objectId: Id
    objType: Id
    replayContent: Markup
    title: string
  },
): Promise<unknown> {
  const { memberId, commentId, objectId, objType, replayContent, title } = reply
  return masked(context, () =>
    http.post(commentAPI.commitCommentReplyUrl, {
      toMemberId: memberId,
      commentId,
      objectId,
      objectType: objType,
      content: replayContent,
      title,
    }),
  )
}

/**
 * Puts the same question as isClean in the post actions: an empty list means that the text may be
 * posted. Here the caller has to decide and to tell the member.
 */
export const componentsJudgeComment = (
  context: Context,
  { text }: { text: string },
): Promise<string[]> =>
  masked(context, async () => listOf(await http.ask<Listed<string>>(commentAPI.judgeUrl, { text })))

/**
 * The answer is passed on as it came, with recordCount beside the rows for working out whether
 * more pages follow.
 */
export const componentsExamRecords = (
  context: Context,
  { examId, page, pageSize }: { examId: Id; page: number; pageSize: number },
): Promise<{ items: ExamAttempt[]; recordCount: number }> =>
  masked(context, () => http.get(activityAPI.examRecords, { examId, page, pageSize }))

/**
 * The context is not used but must stay first, because the payload comes second.
 */
export const componentsEpubScanView = (_: Context, { id }: { id: Id }): Promise<unknown> =>
  http.get(addressOf(loginAPI.fileUrl, id))

export const componentsPublicNotice = (_: Context): Promise<Announcement[]> =>
  askList(sysAPI().publicNotice, { from: 2 })

/**
 * A score of 85 stands for 8.5 out of ten.
 */
export const componentsScore = (context: Context, id: Id): Promise<Rating> =>
  masked(context, () => http.get(addressOf(courseAPI().getScoreUrl, id)))

/**
 * The score goes out exactly as given; nothing here converts between points and tenths.
 */
export const componentsScoreSubmit = (
  context: Context,
  { businessId, score, businessType }: { businessId: Id; score: number; businessType: Id },
): Promise<unknown> =>
  masked(context, () => http.post(courseAPI().submitScoreUrl, { businessId, score, businessType }))

export const componentsScoreSubmitMatch = (context: Context, query: Fields): Promise<unknown> =>
  masked(context, () => http.tell(courseAPI().submitScoreMatchUrl, query))

export const componentsShareCount = (context: Context, share: { courseId: Id }): Promise<unknown> =>
  masked(context, () => http.post(courseAPI().shareCount, share))

export const componentsResearchShareCount = (context: Context, id: Id): Promise<unknown> =>
  masked(context, () => http.put(addressOf(courseAPI().researchShareCount, id)))

/**
 * Without an organisation the parameter is sent empty, since `??` keeps the word "undefined" out
 * of the address. An id of 0 is still sent as 0.
 */
export const componentsShareTempUrl = (
  context: Context,
  organizationId?: Id,
): Promise<ShareTemplate[]> =>
  masked(context, () =>
    askList(`${loginAPI.shareTempUrl}/?rootOrganizationId=${organizationId ?? ''}`),
  )

/**
 * The id is used twice: it completes the address, and it stays in the body, because the report is
 * sent whole.
 */
export const componentsSubmitTipoffUrl = (
  context: Context,
  report: { id: Id; accuseNote: Markup } & Fields,
): Promise<unknown> =>
  masked(context, () => http.put(addressOf(commentAPI.submitTipoffUrl, report.id), report))
