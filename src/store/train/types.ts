import type { Time } from '@/commons/format/time'
import type { Id } from '../records'

/** Kinds of class activities; 9, the make-up exam, is entered as an exam. */
export const businessTypes = {
  FACETEACH: 0,
  EXAME: 1,
  ASSESSMENT: 2,
  INVESTIGATE: 3,
  LIVE: 4,
  ASSIGNMENT: 5,
  OTHER: 6,
  EXAM_KH: 7,
  COURSE: 8,
} as const

/** Kinds of the sections of an activity. */
export const ActivitySectionTypes = { EXAME: 1, ASSIGNMENT: 2, ASSESSMENT: 3 } as const

export const ClassInfoStatus = { COMPOLETED: 7 } as const

export interface ClassRecord {
  id?: Id
  className?: string
  coverPath?: string | null
  /** Hours and credits in hundredths. */
  courseHour?: number | null
  credit?: number | null
  startTime?: Time
  endTime?: Time
  trainPlace?: string | null
  trainTarget?: string | null
  trainContent?: string | null
  trainObject?: string | null
  /** 7: closed. */
  status?: number
  topics?: { topicId: Id }[] | null
  /** 2: trainees report in. */
  isReport?: number | null
  reportStartTime?: number | null
  reportEndTime?: number | null
  reportPlace?: string | null
  /** 0: the class has no sign-ins. */
  isOpenSign?: number | null
}

/** Somebody's place in a class, or the wish for one. */
export interface ClassStudent {
  id: Id
  /** 1 waits for the head teacher, 2 passed, 3 refused. */
  status?: number
  registerReason?: string | null
  /** Why it was refused. */
  auditReason?: string | null
  /** 2: has reported in. */
  isReport?: number | null
  reportTime?: Time
}

/** What somebody has to know who wants to join. */
export interface ClassFront {
  registerStartTime?: number | null
  registerEndTime?: number | null
  /** 1: whoever enrols has to say why. */
  registerReasonRequired?: number
  currentTime?: number
}

export interface ClassAttachment {
  name?: string
  attachName?: string
  translateId?: Id | null
  attachId?: Id | null
  attachmentId?: Id | null
}

export interface ClassProgress {
  /** 0 not finished, 1 finished. */
  finishStatus?: number
  status?: number
  /** Of an exam, in hundredths. */
  score?: number | null
}

interface Task {
  id: Id
  /** Of the exam, questionnaire, homework, live session or course. */
  businessId: Id
  businessType: number
  required?: number
  startTime?: Time
  endTime?: Time
  /** 1: brought in as data, with nothing behind it. */
  importType?: number
  classStudentActivityProgress?: ClassProgress | null
  /** Names the activity that a section belongs to. */
  attributionActivitiesName?: string | null
}

export interface ClassSection extends Task {
  activityId: Id
  name: string
}

export interface ClassActivityItem extends Task {
  businessName: string
  activityLectures?: { lecturerName?: string }[] | null
  classroomAddress?: string | null
  businessAttachments?: ClassAttachment[] | null
  activitySections?: ClassSection[] | null
}

/** A section has a `name` and belongs to an activity; a whole activity has neither. */
export interface ClassTodoItem extends Task {
  name?: string
  activityId?: Id
  businessName?: string
  ascriptionActivityName?: string | null
  /** Of homework: 1 is formal. */
  type?: number
  /** 1 not started, 2 unfinished, 3 finished. */
  activityStatus: number
}

export interface ClassSignDetail {
  id: Id
  signId?: Id
  /** 1 on time, 2 late, 3 not signed in, 4 on leave. */
  status?: number | null
  signTime?: Time
  /** 1 waits, 2 approved, 3 refused; otherwise no leave was asked for. */
  leaveStatus?: number | null
  refuseReason?: string | null
  classSign?: ClassSign | null
  classStatus?: number
}

export interface ClassSign {
  id: Id
  classId: Id
  name?: string | null
  place?: string | null
  startTime: number
  /** None: it stays open. */
  endTime?: number | null
  classSignDetail?: ClassSignDetail | null
}

/** What a class says about reporting in, and whether the member has. */
export interface ReportData extends ClassRecord {
  classStudent?: ClassStudent | undefined
}

export interface ClassNoticeRecord {
  id: Id
  title: string
  content?: string | null
  memberName?: string | null
  createTime?: Time
}

interface Person {
  id?: Id
  fullName?: string
  headPortraitPath?: string | null
  phoneNumber?: string | null
  organization?: { name?: string } | null
}

export interface Classmate {
  id: Id
  member: Person
  organizationName?: string | null
}

export interface ClassGroup {
  id: Id
  name: string
  studentNum?: number
}

export interface RankedClassmate {
  id?: Id
  member: Person
  headPortrait?: string | null
  activityFinishNum?: number | null
}

export interface ClassPhoto {
  id?: Id
  src: string
}
