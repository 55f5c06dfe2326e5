/*
 * Holds the list of subject cards and loads the module with the list and screen reads through
 * `lazily`, for which the numbers beside the action names are mere placeholders.
 */
import { lazily } from '../lazily'
import { type Id, sameId } from '../records'
import { sets } from '../sets'
import type { SubjectCard } from './types'

const state = { subjectList: [] as SubjectCard[] }
export type SubjectState = typeof state

const set = sets<SubjectState>()

/** The subject list and the reads of subject screens. */
export const subject = {
  state,

  mutations: {
    SET_SUBJECT_LIST: set('subjectList'),
    // `next` changes the found card in place and its result is ignored, so it has to mutate the
    // card rather than return a new one. An id outside the list changes nothing.
    UPDATE_SUBJECT_LIST_ITEM(
      { subjectList }: SubjectState,
      { id, next }: { id: Id; next: (subject: SubjectCard) => void },
    ) {
      const found = subjectList.find((one) => sameId(one.id, id))
      if (found) next(found)
    },
  },

  actions: lazily(() => import('./subjectReads'), {
    getSubjectList: 0,
    commitSubjectUrl: 0,
    getSubjectHotList: 0,
    getSubjectRankMore: 0,
    getSubjectTopic: 0,
    getFaceProgress: 0,
    getSubjectInfo: 0,
    getSubjectProgress: 0,
    hasRegister: 0,
    gameRegister: 0,
    getSubjectType: 0,
  }),
}
