import { ownAskAPI } from '@/api/profile/ask'
import { addressOf } from '../addressOf'
import type { Time } from '@/commons/format/time'
import { type Fields, http } from '@/commons/network/http'
import type { Author, Discussion, Post } from '../ask/records'
import { existing } from '../existing'
import type { Id, Page } from '../records'
import type { Context } from '../types'

export interface ManagedTopic {
  id: Id
  name: string
  attachmentIdPath?: string | null
  /** New today. */
  addQuestion?: number
  addArticle?: number
}

export interface ReviewRow {
  id: Id
  commitMember?: Author | null
  /** 1 question, 2 article, 3 share, 4 discussion, 5 reply, from 6 on a report. */
  businessType: number
  /** 0 waits, 1 passed, 2 refused. */
  auditStatus: number
  /** Markup. */
  content?: string
}

interface Reviewed {
  auditStatus?: number
  auditNote?: string | null
  sourceMember?: Author | null
}

export interface ReportDetail extends Reviewed {
  accuseNum?: number
  /** What was reported: a post's kind, or a discussion. */
  businessType?: number
  /** Of the post; for a discussion of the one that is discussed. */
  title?: string
  /** Markup of what was reported. */
  accuseContent?: string
  accuses?: Report[] | null
}

export interface Report {
  id?: Id
  accuseMember?: Author | null
  accuseNote?: string | null
  /** 1 to 4. */
  accuseType?: number
  createTime?: Time
}

export interface PostReview extends Reviewed {
  question?: Post | null
  questionTopics?: Post['questionTopics']
}

export interface DiscussionReview extends Reviewed {
  question?: Post | null
  discuss?: Discussion | null
}

const urls = () => ownAskAPI().myManagement
type OneReview = { id: Id }

export const getTopicDatas = (_: Context, query: Fields): Promise<Page<ManagedTopic>> =>
  http.get(urls().totalTopic, query)

export const getAuditDatas = (_: Context, query: Fields): Promise<Page<ReviewRow>> =>
  http.get(urls().verifyList, query)

export const getReport = async (_: Context, query: OneReview): Promise<ReportDetail> =>
  existing(await http.get(urls().report, { ...query }))

export const getQuestionDetail = async (_: Context, query: OneReview): Promise<PostReview> =>
  existing(await http.get(urls().questionDetail, { ...query }))

export const getDiscussDetail = async (_: Context, query: OneReview): Promise<DiscussionReview> =>
  existing(await http.get(urls().discussDetail, { ...query }))

/** The decision, its reason, and the notice that the author gets. */
export const putVerifyBtn = (
  _: Context,
  decision: { id: Id; auditStatus: 1 | 2; auditNote: string; message: string },
): Promise<unknown> => http.put(addressOf(urls().verifyBtn, decision.id), { ...decision })
