/*
 * Holds the lists for somebody who leads classes, with a mutation for each field and the names of
 * the actions that work on them. Of those actions, `getProfileTrainList` and `getProfileLeavelist`
 * commit what they fetch, page by page. The others hand their reply to the caller, so the sign-in
 * list and both "more" flags change only when somebody commits them directly. The row types are
 * declared here and imported by the actions as types.
 */
import { lazily } from '../lazily'
import type { Id, Listed } from '../records'
import { sets } from '../sets'
import type { ClassSignItem } from './trainTypes'

export interface HeadTeacherClassItem {
  id: Id
  className: string
  /** 1 draft to 6 in evaluation; 7 closed and 8 revoked change no more. */
  status: number
  startTime: number
  endTime: number
  organization?: { name?: string } | null
  implementOrganization?: { name?: string } | null
  /**
   * Comes as a list or as plain text, so check which it is before walking through it. In a list
   * the name may stand on the teacher or on the nested member, and either may be absent.
   */
  teachers?: Listed<{ fullName?: string; member?: { fullName?: string } | null }> | string
}

/** A trainee's request for leave from one sign-in. */
export interface LeaveRequestItem {
  id: Id
  /** 1 waits, 2 approved, 3 refused. */
  leaveStatus: number
  fullName: string
  phoneNumber?: string
  headPortraitPath?: string
  leaveReason?: string
  leaveTime?: number
}

/**
 * The casts give the empty arrays their row types; the list actions rely on these when they read
 * the known rows back through `rootState` and append to them.
 */
const state = {
  trainList: [] as HeadTeacherClassItem[],
  leaveList: [] as LeaveRequestItem[],
  // The platform names these, too; the screens know by themselves.
  leaveListMore: false,
  signList: [] as ClassSignItem[],
  signListMore: false,
}
const set = sets<typeof state>()

/** The classes that the member leads. */
export const train = {
  state,
  mutations: {
    SET_PROFILE_TRAIN_LIST: set('trainList'),
    SET_TRAIN_LEAVE_LIST: set('leaveList'),
    SET_TRAIN_LEAVE_LIST_MORE: set('leaveListMore'),
    SET_TRAIN_SIGN_LIST: set('signList'),
    SET_TRAIN_SING_LIST_MORE: set('signListMore'),
  },
  actions: {
    ...lazily(() => import('./trainActions'), {
      getProfileTrainList: 0,
      getProfileTrainEnlists: 0,
      putTrainAudit: 0,
      getPosition: 0,
      getProfileGroupList: 0,
      getProfileGroupStudent: 0,
      addProfileStudent: 0,
      delProfileStudent: 0,
      addProfileGroup: 0,
      editProfileGroup: 0,
      delProfileGroup: 0,
      getProfileLeavelist: 0,
      setProfileLeaveState: 0,
      getProfileStudentList: 0,
      getProfileReportList: 0,
      getProfileReportInfo: 0,
      delProfileSign: 0,
      addProfileSign: 0,
      editProfileSign: 0,
      getProfileSignsReport: 0,
      getProfileSignList: 0,
      getProfileSignCount: 0,
      getProfileSignDetail: 0,
      getProfileSignDetailCount: 0,
      setProfileSignStatus: 0,
      setProfileReportStatus: 0,
      signUpdate: 0,
    }),
  },
}
