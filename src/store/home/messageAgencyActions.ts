/*
 * Reads the pages of the member's to-do lists and handles the papers that wait for marking. The
 * lists share one way of asking, and two of them are worked over before they are returned: works
 * get the member's own recent reviews laid over them, and approvals get names by a second step.
 * Nothing is written to the message state here.
 */
import activityAPI from '@/api/activity'
import { messageApi } from '@/api/home'
import { http } from '@/commons/network/http'
import { knownMemberId } from '@/commons/session/memberKnown'
import { answered } from '../answered'
import { logged } from '../logged'
import { masked } from '../masked'
import { type Id, type Page, listOf, pageOfRows } from '../records'
import type { Context } from '../types'
import type { MessageState } from './message'
import type {
  ApprovalToGive,
  PaperToMark,
  ReportToFill,
  SatisfiedResearch,
  WorkToAudit,
} from './messageTypes'
import { ownReviews } from './ownReviews'

type MessageContext = Context<MessageState>

export interface WantedPage {
  page: number
  pageSize: number
}

/**
 * The copy turns a value of any object type into a plain set of query fields.
 */
const list = <T>(url: string, wanted: object): Promise<Page<T>> =>
  logged('to-dos', answered(http.get(url, { ...wanted })))

/**
 * Only these two fields are picked from what the caller passes, so anything else it holds stays
 * out of the query.
 */
export const getMessageSatisfiedResearchs = (
  _: MessageContext,
  { page, pageSize }: WantedPage,
): Promise<Page<SatisfiedResearch>> =>
  list(messageApi().homeSatisfiedResearch_URL, { page, pageSize })

/**
 * Spreading undefined or 0 adds no field, so wait is sent only when it is a number other than 0.
 */
export const getMessageMarkPapers = (
  _: MessageContext,
  { page, pageSize, wait }: WantedPage & { wait?: number },
): Promise<Page<PaperToMark>> =>
  list(messageApi().homeMessageMarkPapers_URL, { page, pageSize, ...(wait && { wait }) })

export const getMessageAuditWorks = async (
  _: MessageContext,
  { page, pageSize, finishStatus }: WantedPage & { finishStatus?: number },
): Promise<Page<WorkToAudit>> => {
  // A finishStatus of 0 is left out just like a missing one: page 1 of 10 with status 0 asks for
  // page and pageSize alone.
  const wanted = { page, pageSize, ...(finishStatus && { finishStatus }) }
  const found = await list<WorkToAudit>(messageApi().homeMessageAuditWorks_URL, wanted)
  // The key is the id of the progress, the same one under which messageWorkActions notes a review
  // once it is saved. Both sides have to use it, or the list would show the work as it was before.
  return pageOfRows(found, (work) => ownReviews.laid(work.id, work))
}

export const getMessageReport = (
  _: MessageContext,
  { page, pageSize }: WantedPage,
): Promise<Page<ReportToFill>> => list(messageApi().homeMessageReport_URL, { page, pageSize })

/** What waits for the member's approval. The names of what is to be published come separately. */
export async function getApprovalRows(
  _: MessageContext,
  { page, pageSize }: WantedPage,
): Promise<Page<ApprovalToGive>> {
  // The query needs the member's id, so nothing is asked for until it is known.
  const userId = await knownMemberId()
  const wanted = { page, pageSize, userId, type: 'unApproved' }
  return list(messageApi().homeApproval_URL, wanted)
}

/** The same with the names. */
export async function getMessageApproval(
  { dispatch }: MessageContext,
  wanted: WantedPage,
): Promise<Page<ApprovalToGive>> {
  const reply = await dispatch('getApprovalRows', wanted)
  const rows = listOf(reply)
  // Without rows there is nothing to name, and the reply goes back as it came.
  if (!rows.length) return reply

  const items = await logged('names', dispatch('nameApprovals', rows))
  // The other fields of the reply are kept. sent holds how many rows the server gave, whatever
  // number is left once they are named.
  return { ...reply, items, sent: rows.length }
}

/** Whether a paper may be marked. 2: somebody else has done it. */
export const messageMarkPaper = (
  context: MessageContext,
  examRecordId: Id,
): Promise<{ type?: number }> =>
  masked(context, () =>
    logged('paper', http.get(activityAPI.validate_mark_paper, { examRecordId })),
  )

/** Takes a paper off the list. */
export const messageAgencyMark = (context: MessageContext, targetId: Id): Promise<unknown> =>
  masked(context, () =>
    logged(
      'paper',
      http.post(`${activityAPI.remove_mark}?targetId=${encodeURIComponent(targetId)}`),
    ),
  )
