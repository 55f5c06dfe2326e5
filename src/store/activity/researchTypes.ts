import type { Time } from '@/commons/format/time'
import type { Id } from '../records'

export const researchStatus = {
  unpublished: 1,
  notStarted: 2,
  running: 3,
  over: 4,
  revoked: 5,
} as const

/** What a member has made of a questionnaire. */
export interface ResearchRecord {
  id?: Id | null
  /** 1: submitted. */
  status?: number | null
}

export const isSubmitted = (record: ResearchRecord | null | undefined): boolean =>
  record?.status === 1

/** Of a questionnaire that stands by itself. Without an `id` the member has no access. */
export interface ResearchUserRecord extends ResearchRecord {
  researchQuestionaryId: Id
  researchQuestionary: { status: number }
  /** Its access was taken, but there is no record yet: whoever has no right to it never gets one. */
  isAwaited?: boolean
}

/** Of a questionnaire that belongs to a class, a class activity or a course. */
export interface ResearchBusinessRecord {
  /** Of the questionnaire. */
  id: Id
  /** Kind of questionnaire; 2 is a survey. */
  type?: number
  /** 1: every lecturer is judged by answers of their own. */
  batch?: number
  researchRecord?: ResearchRecord | null
  researchRecords?: (LecturerRecord | null)[] | null
}

export interface LecturerRecord extends ResearchRecord {
  lecturerId?: Id | null
}

/** Of a survey of the training classes. */
export interface TranResearchStatus {
  id?: Id | null
  /** Set when the member has submitted. */
  status?: number | boolean | null
  researchQuestionary?: { questionaryDetail?: string | null } | null
}

/** "0" where a questionnaire stands by itself. Routes carry a missing id as a word. */
export const ownerOf = (businessId: Id | null | undefined): string =>
  ['', 'undefined', 'null'].includes(String(businessId ?? '')) ? '0' : String(businessId)

/** How far the member is with the business questionnaire that was asked for last. */
export interface ResearchBatchData {
  researchId: Id
  businessId: Id
  batch: 0 | 1
  researchRecord: ResearchRecord | null
  /** One for each lecturer, with `batch` 1; nothing for one without a record. */
  researchRecords: (LecturerRecord | null)[] | null
}

/** A questionnaire as its own screen shows it. */
export interface ResearchDetail {
  id: Id
  name: string
  status: number
  coverId?: string | null
  joinNumber?: number | null
  startTime?: Time
  endTime?: Time
  publishOrganization?: { name?: string } | null
  questionNumber?: number | null
  questionaryDetail?: string | null
  questionaryDetailRich?: string | null
  /** Joined by commas. */
  topicIds?: string | null
}

export interface RelativeResearch {
  id: Id
  coverId?: string | null
  name: string
}

/** 1 single choice, 2 multiple choice, 5 text, 9 matrix scale. */
export type ResearchQuestionType = 1 | 2 | 5 | 9

export interface ResearchOption {
  /** Its ordinal as a text, which answers name it by. */
  name: string
  value?: string | null
  /** Share of the members who chose it. */
  selectPercent?: number | null
  /** In a record: its own name where it was chosen. */
  answer?: string | null
}

export interface ResearchRow {
  content: string
  questionAttrs: ResearchOption[]
  /** In a record: the chosen option. */
  choose?: string | null
}

export interface PaperQuestion {
  id: Id
  type: ResearchQuestionType
  content: string
  required?: number | boolean | null
  /** The group that begins with this question. */
  dimensionName?: string | null
  questionAttrs?: ResearchOption[] | null
  subs?: ResearchRow[] | null
  /** How many options may be ticked. */
  min?: number | null
  max?: number | null
  /** Members may add words of their own. */
  isRemark?: number | boolean | null

  /** In a record; names of ticked options are joined by commas. */
  answer?: string | null
  remark?: string | null
  createTime?: Time
}

/** The questions, or a record of the member's with the answers. */
export interface ResearchPaper {
  researchQuestionaryId?: Id | null
  name: string
  /** 2: one question a page. */
  answerPaperRule?: number | null
  /** Members may see how all have answered. */
  permitViewCount?: number | boolean | null
  questionaryDetail?: string | null
  questionaryDetailRich?: string | null
  questions: PaperQuestion[]
}

/**
 * "detail" answers the questionnaire that an id names, "answer" shows the record that it names; the
 * other two do the same for surveys of the training classes.
 */
export type ResearchMode = 'detail' | 'answer' | 'tranDetail' | 'tranView'
