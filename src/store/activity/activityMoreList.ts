import { lazily } from '../lazily'
import type { Lecturer } from './activityLists'

const state = {
  /** The lecturers of the class activity that was asked for last. */
  classLectures: [] as Lecturer[],
}

export const activityMoreList = {
  state,
  getters: {
    gettersClassLectures: ({ classLectures }: typeof state): Lecturer[] => classLectures,
  },
  mutations: {
    SET_LECTURES_LIST(lists: typeof state, lecturers: Lecturer[]) {
      lists.classLectures = lecturers
    },
  },
  actions: lazily(() => import('./activityLists'), {
    getExamDataListAction: 0,
    getResearchDataListAction: 0,
    getAssessDataListAction: 0,
    getJoinNumAction: 0,
    getLecturesByActId: 0,
    submitSiginDataAction: 0,
    userDetailAction: 0,
  }),
}
