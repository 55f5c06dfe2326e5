import activityAPI from '@/api/activity'
import { messageApi } from '@/api/home'
import { http } from '@/commons/network/http'
import { signedInMember } from '@/commons/session/signedInMember'
import { answered } from '../answered'
import { logged } from '../logged'
import { masked } from '../masked'
import { type Id, type Page, sameId } from '../records'
import type { Context } from '../types'
import type { MessageState } from './message'
import type {
  ApprovalToGive,
  PaperToMark,
  ReportToFill,
  SatisfiedResearch,
  WorkToAudit,
} from './messageTypes'

type MessageContext = Context<MessageState>

export interface WantedPage {
  page: number
  pageSize: number
}

const list = <T>(url: string, wanted: object): Promise<Page<T>> =>
  logged('to-dos', answered(http.get(url, { ...wanted })))

export const getMessageSatisfiedResearchs = (
  _: MessageContext,
  { page, pageSize }: WantedPage,
): Promise<Page<SatisfiedResearch>> =>
  list(messageApi().homeSatisfiedResearch_URL, { page, pageSize })

export const getMessageMarkPapers = (
  _: MessageContext,
  { page, pageSize, wait }: WantedPage & { wait?: number },
): Promise<Page<PaperToMark>> =>
  list(messageApi().homeMessageMarkPapers_URL, { page, pageSize, ...(wait && { wait }) })

export const getMessageAuditWorks = (
  _: MessageContext,
  { page, pageSize, finishStatus }: WantedPage & { finishStatus?: number },
): Promise<Page<WorkToAudit>> =>
  list(messageApi().homeMessageAuditWorks_URL, {
    page,
    pageSize,
    ...(finishStatus && { finishStatus }),
  })

export const getMessageReport = (
  _: MessageContext,
  { page, pageSize }: WantedPage,
): Promise<Page<ReportToFill>> => list(messageApi().homeMessageReport_URL, { page, pageSize })

interface CourseBrief {
  id: Id
  name?: string
  organization?: { name?: string } | null
}

/** What waits for the member's approval, with the names of the courses, which come separately. */
export async function getMessageApproval(
  _: MessageContext,
  { page, pageSize }: WantedPage,
): Promise<Page<ApprovalToGive>> {
  const userId = signedInMember()?.id ?? localStorage.getItem('userid-for-home')
  const wanted = { page, pageSize, userId, type: 'unApproved' }
  const reply = await list<ApprovalToGive>(messageApi().homeApproval_URL, wanted)
  if (!reply?.items?.length) return reply

  const partsOf = (item: ApprovalToGive | null) => String(item?.businessId ?? '').split('_')
  const ids = reply.items.map((item) => partsOf(item)[0]).join(',')
  const found = await logged('courses', http.get<unknown>(activityAPI.course_list, { ids }))
  const courses = Array.isArray(found) ? (found as (CourseBrief | null)[]) : []
  const items = reply.items.map((item) => {
    const [id, approvalType] = partsOf(item)
    const course = courses.find((one) => sameId(one?.id, id))
    const names = course && {
      organizationName: course.organization?.name ?? '',
      approvalContent: course.name ?? '',
    }
    return item && { ...item, approvalType: approvalType ?? '', ...names }
  })
  return { ...reply, items }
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
