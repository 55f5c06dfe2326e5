import type { Id } from '../records'

export interface Trainee {
  id?: Id
  fullName: string
  /** Of the account. */
  name?: string
  headPortraitPath?: string
  phoneNumber?: string
  /** 0 male, 1 female. */
  sex?: number
  organization?: { name?: string } | null
  jobName?: string
}

/** Somebody's place in a class, or the wish for one. */
export interface ClassStudentRecord {
  id: Id
  memberId?: Id
  member: Trainee
  registerReason?: string | null
  /** Why it was refused. */
  auditReason?: string | null
  /** 1 waits, 2 passed, 3 refused. */
  status: number
  companyName?: string
  organizationName?: string
  /** 1 enrolled, 2 appointed, 3 nominated. */
  sourceType?: number
  /** 2: has reported in. */
  isReport?: number | null
}

export interface StudentGroup {
  id: Id
  name: string
  studentNum?: number
}

/** A department with the places that it may fill. */
export interface NominatingDepartment {
  id: Id
  organization?: { name?: string } | null
  reportNumFinish?: number
  reportNum?: number
}

export interface Nominee {
  id: Id
  member: Trainee
  createMember?: { fullName?: string } | null
}

export interface SignCount {
  signId: Id
  signTotalNum?: number
  signNum?: number
  lateNum?: number
  leaveNum?: number
  signNotNum?: number
  unAuditNum?: number
  /** It may be deleted. */
  isShow?: number | boolean
}

export interface ClassSignItem {
  id: Id
  name: string
  place?: string | null
  startTime: number
  endTime: number
  /** 1 to come, 2 running, 3 over. */
  status: number
  studentCount?: number
}

/** A class as its head teacher sees it. */
export interface LedClass {
  id: Id
  className: string
  status: number
  /** 4: no sign-ins. */
  signType: number
  /** 2: trainees report in. */
  isReport: number
  reportStudentCount?: number
  reportCount?: number
  reportStartTime?: number
  reportEndTime?: number
  reportPlace?: string
  /** Some classes have no end. */
  startTime?: number | null
  endTime?: number | null
}

/** A trainee's row in one sign-in: 1 signed in, 2 late, 3 not signed in, 4 on leave. */
export interface SignDetailItem {
  id: Id
  fullName: string
  headPortraitPath?: string | null
  status?: number | null
}

export interface SignFields {
  name: string
  place: string
  startTime: number
  endTime: number
}
