/*
 * Assembles the profile module of the store from one state, its mutations and its actions. Two
 * actions are written out here and send their request directly. The others are given by name
 * alone, next to a dynamic import of the file that belongs to them, so their code can be loaded
 * apart from this module. An action that moves to another of these files has to move between the
 * lists as well.
 */
import { profileAPI } from '@/api/profile'
import { type Fields, http } from '@/commons/network/http'
import { lazily } from '../lazily'
import type { Context } from '../types'
import { isAnswered } from './isAnswered'
import { mutations } from './mutations'
import { type MemberCenter, type ProfileState, createProfile } from './state'

type ProfileContext = Context<ProfileState>

export const profile = {
  state: createProfile(),
  mutations,
  actions: {
    /** The member's record of the personal centre. */
    getMemberInfo(_context: ProfileContext): Promise<MemberCenter> {
      // Commits nothing: the record goes to the caller alone, who has to keep it if it is needed
      // again.
      return http.get(profileAPI().center)
    },

    /** Whether the member teaches: the answer is a record of some kind, or nothing. */
    async isLecturerFn({ commit }: ProfileContext, params?: Fields): Promise<unknown> {
      // A dispatch without a payload leaves `params` undefined, and an empty object is sent in its
      // place.
      const body = await http.get<unknown>(profileAPI().lecturer.isLecturer, params ?? {})
      // The state keeps just the verdict of `isAnswered`, while the caller receives the body
      // itself. A failed request throws above, so the former verdict then stays.
      commit('SET_ISLECTURER_VAL', isAnswered(body))
      return body
    },

    ...lazily(() => import('./centerActions'), {
      setProfileCenterDatas: 0,
      getMemberGrade: 0,
      getGradeData: 0,
      getMemberTotalLearnTime: 0,
      setProfileTotalTime: 0,
      getCourseLearnDatas: 0,
      getLearnInfo: 0,
      getTaskFn: 0,
      getMyTaskFn: 0,
      personalCenterConfig: 0,
      isTeacher: 0,
      isExpertFn: 0,
      dataBoard: 0,
    }),
    ...lazily(() => import('./infoActions'), {
      getMySelfMessage: 0,
      setPersonMessage: 0,
      checkEmailUniqueness: 0,
      getUserPhoneList: 0,
      saveUserPhone: 0,
      deletePhoneFn: 0,
      sendPhoneMessageFn: 0,
      sendPhoneCode: 0,
      checkOldCaptcha: 0,
      pdateMemberInfo: 0,
      changePhoneNumberFn: 0,
      updatePerson: 0,
      getValidateCode: 0,
      getEditAesDetail: 0,
      getImgId: 0,
      getImgPath: 0,
    }),
    ...lazily(() => import('./pointsActions'), {
      exchangeAvailable: 0,
      unitsLeft: 0,
      exchangeRule: 0,
      toChange: 0,
      getIntegralExchangeList: 0,
      getRatingRule: 0,
      getIntegralGrade: 0,
      loadOredrList: 0,
      getOrderDetails: 0,
      sureOrder: 0,
      evaluationOrder: 0,
    }),
  },
}
