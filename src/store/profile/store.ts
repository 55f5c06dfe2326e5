import { profileAPI } from '@/api/profile'
import { type Fields, http } from '@/commons/network/http'
import type { Context } from '../types'
import { approval } from './approval'
import { course } from './course'
import { exam } from './exam'
import { expert } from './expert'
import { judges } from './judges'
import { knowledge } from './knowledge'
import { lecturer } from './lecturer'
import { studybill } from './studybill'
import { subject } from './subject'
import { train } from './train'

const state = {
  isLecturer: false,
}
type State = typeof state

export const profile = {
  state,
  modules: {
    approval,
    course,
    exam,
    expert,
    judges,
    knowledge,
    lecturer,
    studybill,
    subject,
    train,
  },

  mutations: {
    SET_ISLECTURER_VAL(profile: State, isLecturer: boolean) {
      profile.isLecturer = isLecturer
    },
  },

  actions: {
    /** The member's record of the personal centre. */
    getMemberInfo(_context: Context<State>): Promise<{ openLiveGrant?: boolean }> {
      return http.get(profileAPI().center)
    },

    /** Whether the member teaches: the answer is a record of some kind, or nothing. */
    async isLecturerFn({ commit }: Context<State>, params?: Fields): Promise<unknown> {
      const body = await http.get<unknown>(profileAPI().lecturer.isLecturer, params ?? {})
      const isEmpty = !body || (typeof body === 'object' && Object.keys(body).length === 0)
      commit('SET_ISLECTURER_VAL', !isEmpty)
      return body
    },
  },
}
