import type { Markup } from '@/commons/html/plainText'
import type { Time } from '@/commons/format/time'
import type { Id } from '../records'

export interface NoticeRecord {
  id: Id
  subject: string
  /** Markup of the summary. */
  textContent?: string | null
  /** Markup of the whole text, which lists leave out. */
  content?: string | null
  createTime: Time
  /** 0: unread. */
  readStatus: number
}

type Named = { name?: string } | null

/** The evaluation of a training class. */
export interface SatisfiedResearch {
  id: Id
  /** 0 not taken part, 1 submitted, others expired. */
  finishStatus?: number | null
  classActivity?: {
    id: Id
    /** What is evaluated, where that isn't the class itself. */
    activityId?: Id | null
    /** The questionnaire. */
    businessId: Id
    businessName?: string
    createTime?: Time
    endTime?: Time
    classInfo?: { id?: Id; className?: string; status?: number } | null
  } | null
}

export interface PaperToMark {
  id: Id
  createTime?: Time
  /** When it was marked. */
  submitTime?: Time
  examRecord?: {
    id: Id
    /** When it was handed in. */
    submitTime?: Time
    /** In hundredths. */
    score?: number | null
    member?: { fullName?: string; organization?: Named } | null
    exam?: { name?: string; sourceType?: number; anonymityMark?: boolean | number | null } | null
  } | null
}

/** Tasks of training classes come without `studyTask`, `member` and `finishStatus`. */
export interface WorkToAudit {
  /** Of the member's progress. */
  id: Id
  taskId?: Id | null
  memberId?: Id | null
  createTime?: Time
  commitTime?: Time
  auditTime?: Time
  /** In tenths. */
  score?: number | null
  finishStatus?: number | null
  studyTask?: { id?: Id; businessType?: number; name?: string } | null
  member?: { fullName?: string; organization?: Named } | null
  taskName?: string
  submitName?: string
  orgName?: string
  /** Spelled as the back end does. Empty: waits. 0: passed. 1: rejected. */
  approvalStutas?: number | null
}

/** Places in a training class for which a department names members. */
export interface ReportToFill {
  id: Id
  createTime?: Time
  endTime?: Time
  classInfo?: { className?: string } | null
  /** 0 not begun, 1 begun, others expired. */
  status?: number | null
  reportNum?: number
  reportNumFinish?: number
}

export interface ApprovalToGive {
  id: Id
  /** What is to be published, "_", and the kind of approval. */
  businessId: string
  originator?: string
  startTime?: Time
  createTime?: Time
  /** These three are worked out. */
  approvalType?: string
  organizationName?: string
  approvalContent?: string
}

export interface StudyTask {
  id: Id
  name: string
  /** Markup. */
  description?: string | null
  attachments?: { id: string; name: string }[] | null
  startTime?: number | null
  endTime?: number | null
}

/** What a member has made of a task. Empty before the first submission. */
export interface StudyTaskProgress {
  id?: Id
  memberId?: Id
  /** Set once something was handed in. */
  commitMemberName?: string | null
  title?: string | null
  /** Markup. */
  content?: string | null
  /** Joined by commas. */
  attachmentId?: string | null
  comments?: string | null
  /** In tenths. */
  score?: number | string | null
  /** 1 and 2 reviewed, 3 waits for it, 4 sent back. */
  finishStatus?: number | null
}

export interface SubmittedWork {
  taskId: Id
  title: string
  content: Markup
  attachmentId: string
}

export interface WorkReview {
  /** Of the member's progress. */
  id: Id
  status: number
  /** In tenths; empty where none was given. */
  score: number | ''
  comment: string
}
