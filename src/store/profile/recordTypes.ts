import type { Id } from '../records'

type Millis = number | null

/** What the member studies: a course or a subject. */
export interface StudyRecord {
  /** Of the record itself; the course is named by `courseId`. */
  id: Id
  courseId: Id
  memberId?: Id
  /** 1: required. */
  isRequired?: number
  /** 0 not begun, 1 learning, 2 completed, 3 given up, 4 marked as completed. */
  finishStatus?: number
  /** How the member came to it: 1 was pushed to them. */
  type?: number
  finishTime?: Millis
  lastAccessTime?: Millis
  registerTime?: Millis
  courseInfo?: { name?: string; coverPath?: string; subjectType?: number; url?: string } | null
  /** Items of a subject. */
  progress?: { finishNum: number; allNumber: number }
}

export interface ExternalRecord {
  courseId: Id
  name?: string
  coverPath?: string
  url?: string
  /** 1: its page is told who comes. */
  type?: number
  subjectType?: number
  releseTime?: Millis
  progress?: { studyStatus?: number } | null
}

export interface OwnKnowledge {
  id: Id
  name: string
  type?: number
  /** 0 to be audited, 1 passed, 2 rejected. */
  auditStatus: number
  uploadTime?: Millis
  uploadMemberId?: Id
  browseCount?: number
  downloadMemberCount?: number
}

export interface OwnExam {
  id: Id
  name: string
  coverId?: string | null
  /** 1 formal, 2 informal. */
  type?: number
  startTime?: Millis
  endTime?: Millis
  /** In hundredths, as the other scores; the pass score comes in points. */
  credit?: number | null
  paperClass?: { totalScore?: number } | null
  passScore?: number | null
  examRegist?: { topScore?: number | null } | null
  [field: string]: unknown
}

export interface OwnResearch {
  id: Id
  memberId?: Id
  /** 1: handed in. */
  status?: number
  researchQuestionary?: {
    id: Id
    name?: string
    coverId?: string | null
    startTime?: Millis
    endTime?: Millis
  } | null
}

export interface OwnLive {
  id: Id
  releaseMemberId?: Id
  coverPath?: string | null
  genseeWebCast?: {
    id?: Id
    subject?: string
    /** 0 unpublished, 1 to come, 2 live, 3 over, 4 revoked. */
    status?: number
    startTime?: Millis
    coverPath?: string | null
    lecturerNames?: string | null
  } | null
}

export interface Certificate {
  id: Id
  name?: string
  className?: string
  /** Its source, 1 to 9; lists of a single source may leave it out. */
  certtype?: number
  /** Of its template. */
  certificateId?: Id
  issueTime?: Millis
  certificateTime?: Millis
  effectiveTime?: Millis
}

export interface CertificateTemplate {
  id: Id
  /** Layout. */
  type?: number
  /** Background. */
  imgPath?: string
  /** Markup; names in braces stand for the member's data. */
  content?: string
}

/** What a certificate says, by the names in its template; or a finished picture. */
export type CertificateData = Record<string, unknown> & { imgPath?: string }

export interface OwnClass {
  id: Id
  /** 1 not graduated, 2 graduated. */
  graduateStatus?: number
  classInfo?: {
    id?: Id
    className?: string
    startTime?: Millis
    endTime?: Millis
    organization?: { name?: string } | null
  } | null
}

/** A favourite, with what is known of the collected object. */
export interface Collected {
  id: Id
  businessId: Id
  collectName?: string
  createTime?: number
  name?: string
  subject?: string
  /** Nothing is known of it any more: it was withdrawn. */
  isGone?: boolean
  [field: string]: unknown
}

/** Course 1, subject 2, live session 5, knowledge 7. */
export type CollectedType = 1 | 2 | 5 | 7

export interface StudiedCourse {
  courseId: Id
  courseInfo?: { name?: string } | null
  finishStatus?: number
  beginTime?: Millis
  /** In seconds. */
  studyTotalTime?: number
}

/** Seconds. */
export interface StudyTotals {
  pcStudyTime?: number
  appStudyTime?: number
}
