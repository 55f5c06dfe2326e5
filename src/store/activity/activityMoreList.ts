/*
 * Keeps the classes by number and the lecturers of one class activity. The actions are imported
 * from activityLists through lazily; getLecturesByActId empties the lecturers by
 * SET_LECTURES_LIST, then fills them the same way, and gettersClassLectures reads them back. The
 * other actions there hand their results to the caller and commit nothing.
 */
import { lazily } from '../lazily'
import { sets } from '../sets'
import type { Lecturer, ListedClass } from './activityLists'

const state = {
  classDataList: { 0: [], 1: [], 2: [], 3: [] } as Record<number, ListedClass[]>,
  classDataListMore: {} as Record<number, boolean>,
  /** The lecturers of the class activity that was asked for last. */
  classLectures: [] as Lecturer[],
}

const set = sets<typeof state>()

export const activityMoreList = {
  state,
  getters: {
    gettersClassLectures: ({ classLectures }: typeof state): Lecturer[] => classLectures,
  },
  mutations: {
    UPDATE_CLASS_DATA_LIST: set('classDataList'),
    SET_LECTURES_LIST: set('classLectures'),
  },
  actions: lazily(() => import('./activityLists'), {
    getClassRows: 0,
    getClassDataListAction: 0,
    getLessonClassRows: 0,
    getCourseClassListAction: 0,
    getTopicsAction: 0,
    getExamDataListAction: 0,
    getResearchDataListAction: 0,
    getAssessmentRows: 0,
    getAssessDataListAction: 0,
    getJoinNumAction: 0,
    getLecturesByActId: 0,
    submitSiginDataAction: 0,
    userDetailAction: 0,
  }),
}
