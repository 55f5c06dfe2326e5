import type { Id } from '../records'

/** Kinds as the lists of the search are named. */
export const FOUND_KINDS = [
  'Course',
  'Special',
  'Exam',
  'Activity',
  'Gensee',
  'Question',
  'Expert',
  'Class',
  'Match',
  'Topic',
  'Knowledge',
] as const
export type FoundKind = (typeof FOUND_KINDS)[number]

/** What a search has found, as the back end sends it; which fields are there depends on its kind. */
export interface Found {
  id: Id
  name?: string
  subject?: string
  className?: string
  title?: string
  contentTxt?: string
  description?: string
  collectName?: string
  coverPath?: string | null
  coverIdPath?: string | null
  cover?: string | null
  type?: number
  status?: number
  courseNumber?: number
  /** Of a course from 0 to 100, of a knowledge item from 0 to 10. */
  avgScore?: number | null
  visits?: number
  integral?: number
  browseCount?: number
  downloadMemberCount?: number
  joinNumber?: number
  createTime?: number
  startTime?: number
  endTime?: number
  /** In minutes. */
  estimateDuration?: number
  member?: { id?: Id; headPortraitPath?: string | null; fullName?: string }
  /** Of a competition: 1 to come, 2 running, 3 over. */
  currentStatus?: number
  holdName?: string
  scjoinMemberCount?: number
  browseTotal?: number
  competitionBegin?: number
  competitionEnd?: number
  subjectType?: number
  url?: string
}

/** One page of one kind. The text stands under the kind's own name for it, percent-encoded. */
export interface TextSearch {
  page: number
  pageSize: number
  /** A hot topic, which takes the place of the text. */
  id?: string | undefined
  searchContent?: string
  name?: string
  subject?: string
  type?: number
  publishClient?: number
  orderType?: number
  clientType?: number
}

export interface HotTopic {
  id: string
  name: string
}

/** A reply of the dialogue service. */
export type AssistantReply =
  | { action: 'say'; text: string }
  | { action: 'choose'; options: string[] }
  | { action: 'search'; query: string }

type ResourceList =
  'courses' | 'subjects' | 'exams' | 'surveys' | 'lives' | 'classes' | 'knowledge' | 'matches'

/** What the assistant has found. `tag` 1: hot, 2: recommended. */
export type Resources = { tag?: number } & Partial<Record<ResourceList, Found[]>>
