/*
 * Ties each mutation name to the one field of `ProfileState` that it writes. `exchangeAvailable`
 * in pointsActions, for example, commits `SET_INTEGRAL_AVAILABLE` to fill `available`.
 */
import { sets } from '../sets'
import type { ProfileState } from './state'

const set = sets<ProfileState>()

export const mutations = {
  PROFILE_SET_PROFILE_CENTER: set('profileCenterDatas'),
  PROFILE_SET_PROFILE_GRADE: set('profileGrade'),
  PROFILE_SET_PROFILE_LEARN_OTHER: set('profileLearnOther'),
  PROFILE_SET_PROFILE_TOTAL_TIME: set('profileTotalTime'),
  PROFILE_SET_PROFILE_TASK_LIST: set('profileTaskList'),
  SET_PROFILE_LOAD_END_TASK: set('profileLoadEndMyTask'),
  SET_MY_SELF_MESSAGE: set('profileMySelfMessage'),
  SET_ISLECTURER_VAL: set('isLecturer'),
  SET_INTEGRAL_AVAILABLE: set('available'),
}
