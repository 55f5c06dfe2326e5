import { sets } from '../sets'
import type { StudyRecord } from './recordTypes'

const state = {
  subjectList: [] as StudyRecord[],
  subjectListMore: false,
  /** The latest first. */
  subjectTimeOrderBy: true,
  /** Empty for all, "1" required, "0" elective. */
  subjectType: '',
}
const set = sets<typeof state>()

/** The subjects that the member studies. */
export const subject = {
  state,
  mutations: {
    SET_MY_SUBJECT_LIST: set('subjectList'),
    SET_MY_SUBJECT_MORE: set('subjectListMore'),
    SET_SUBJECT_TIME_ORDERBY: set('subjectTimeOrderBy'),
    SET_SUBJECT_TYPE: set('subjectType'),
  },
}
