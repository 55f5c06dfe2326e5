import type { Id } from '../records'
import type { createRecords } from './recordState'

/** The member's record of the personal centre. */
export interface MemberCenter {
  id?: Id
  fullName?: string
  /** Of the account. */
  name?: string
  memberDetail?: { headPortraitPath?: string; summary?: string | null } | null
  /** May create live sessions. */
  openLiveGrant?: boolean
}

interface Named {
  name?: string
}

/** The member's record as they see and edit it. */
export interface MyselfRecord {
  id?: Id
  fullName?: string
  /** 0 man, 1 woman. */
  sex?: number | string | null
  /** Of the account. */
  name?: string
  compOrganization?: Named | null
  organization?: Named | null
  majoyPosition?: Named | null
  job?: Named | null
  phoneNumber?: string | null
  email?: string | null
  /** How the address is shown. */
  tempField?: string | null
  /** Set while a WeChat account is bound. */
  unionId?: string | null
  memberDetail?: { headPortraitPath?: string; summary?: string | null } | null
}

/** Points and the medal that they have earned. */
export interface Grade {
  totalScore?: number | null
  integralGrade?: { gradeName?: string; cover?: string } | null
}

export interface LearnOther {
  courseHourResult?: { totalHour?: number | null } | null
  /** Credits. */
  totalScore?: number | null
}

export interface MemberTask {
  id: Id
  name: string
  businessId: Id
  /** 1 course, 2 subject, 3 exam, 4 questionnaire, 5 class, 6 live session. */
  businessType: number
  finishStatus?: number
  /** 1 not finished, 2 not begun, 3 finished. */
  status?: number
  expired?: boolean
  startTime?: number | null
  endTime?: number | null
  /** Of subjects: 3 stands for one outside the platform, at `url`. */
  subjectType?: number
  url?: string
  [field: string]: unknown
}

/** What several screens of the personal centre share. It begins anew with every session. */
export const createProfile = () => ({
  profileCenterDatas: {} as MemberCenter,
  profileGrade: {} as Grade,
  profileLearnOther: {} as LearnOther,
  /** Written out, such as "1h30m". */
  profileTotalTime: '',
  profileTaskList: [] as MemberTask[],
  /** The last request of tasks brought some. */
  profileLoadEndMyTask: false,
  isLecturer: false,

  profileMySelfMessage: {} as MyselfRecord,
  /** Where the last code for a further phone number went. */
  profilePhone: '',
  profilePhoneMessageSended: false,
  /** When another code may be asked for, and the seconds until then. */
  profilePhoneMessageEnd: 0,
  profilePhoneMessageCountNumber: 0,
  /** Another code may be asked for. */
  profilePhoneMessageSenedOne: false,
  profilePhoneMessageSetInterval: undefined as number | undefined,

  /** Credits or class hours that can be exchanged into points; nothing while that isn't known. */
  available: undefined as number | undefined,
})

/** The records come with their screens. */
export type ProfileState = ReturnType<typeof createProfile> & ReturnType<typeof createRecords>
