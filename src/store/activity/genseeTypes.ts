import type { Id } from '../records'

/** 0: unreleased, 1: forecast, 2: live, 3: over, 4: playback. */
export type LiveSessionStatus = 0 | 1 | 2 | 3 | 4

export interface Lecturer {
  name?: string
  fullName?: string
}

export interface LiveSession {
  id: Id
  subject: string
  coverPath?: string | null
  startTime?: number | string | null
  /** In minutes. */
  estimateDuration?: number | null
  status: LiveSessionStatus
}

export interface LiveSessionDetail extends LiveSession {
  cover?: string | null
  genseeDesc?: string | null
  courseHour?: number | null
  credit?: number | null
  /** In tenths of a ten-point score. */
  avgScore?: number | null
  lecturers?: Lecturer[] | string | null
  lecturerDesc?: string | null
  isLecturer?: boolean
  /** Ids joined by commas, or records. */
  topics?: string | { id?: Id; topicId?: Id }[] | null
  /** What a browser can play of a webcast while it is live. */
  streamUrl?: string | null
  /** Who may watch, inside and outside the organisation, and whether lists show it. */
  viewPerson?: string | number | null
  viewPersonExternal?: string | number | null
  isDisplaySystem?: number | null
}

/** `businessType` 0: exam, 1: questionnaire, 2: evaluation, 3: course. */
export interface LiveResourceItem {
  genseeBusiness: { id?: Id; businessId: Id; businessType: number; businessName: string }
  /** In hundredths; absent without a marked attempt. */
  topScore?: number | null
  finishStatus?: number | null
}

export interface LiveCard {
  id: Id
  name?: string
  subject?: string
  cover?: string | null
  coverPath?: string | null
}

export interface LiveRecord {
  id: Id
  subject: string
  url: string
}

/** An in-house room as it stands. `status` 2: playing, 3: over, 4: pausing. */
export interface LiveRoomInfo {
  status: number
  /** 1: the room has no picture. */
  isOpenCamera: number
  streamUrl?: string
  chatRoomId: string
  chatToken: string
  /** Name by which the others see this viewer. */
  userName: string
  /** 1: nobody but the lecturer may chat. */
  banAll: number
  /** 1: this viewer may not chat. */
  banned: number
}

export interface AttendeeJoin {
  attendeeJoinUrl: string
  attendeeToken: string
}
