import { profileAPI } from '@/api/profile'
import { type Fields, type Reply, http } from '@/commons/http'
import { request } from '@/commons/utils/request'
import type { Context } from '../types'

const state = {
  isLecturer: false,
}
type State = typeof state

export const profile = {
  state,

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
    async isLecturerFn({ commit }: Context<State>, params?: Fields): Promise<Reply> {
      const reply = await request(profileAPI().lecturer.isLecturer, { params: params ?? {} })
      const { body } = reply
      const isEmpty = !body || (typeof body === 'object' && Object.keys(body).length === 0)
      commit('SET_ISLECTURER_VAL', !isEmpty)
      return reply
    },
  },
}
