/*
 * Holds one practice paper in the store, so that what a mutation puts there can be read through
 * the getter; the requests load on first use.
 */
import { lazily } from '../lazily'
import type { PracticePaper } from './practiceActions'

/**
 * An empty array stands for no paper yet.
 */
const state = { practiceWriteData: [] as PracticePaper | [] }

export const practice = {
  state,
  getters: {
    gettersPracticeWriteData: ({ practiceWriteData }: typeof state): PracticePaper | [] =>
      practiceWriteData,
  },
  mutations: {
    SET_PRACTICE_DATA(practice: typeof state, paper: PracticePaper) {
      practice.practiceWriteData = paper
    },
  },
  actions: lazily(() => import('./practiceActions'), {
    getPracticeList: 0,
    getPracticeWrongList: 0,
    getPracticeEnter: 0,
    practiceSubmit: 0,
    practiceSubmitError: 0,
  }),
}
