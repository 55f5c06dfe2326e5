import { sets } from '../sets'
import type { StudyRecord } from './recordTypes'

const state = {
  courseList: [] as StudyRecord[],
  courseListMore: false,
  /** Empty for all, "0" not begun, "1" learning, "2" completed. */
  statusCondition: '',
  /** Empty for all, "1" required, "0" elective. */
  requireCondition: '',
  /** The latest first. */
  orderBy: true,
}
const set = sets<typeof state>()

/** The courses that the member studies. */
export const course = {
  state,
  mutations: {
    SET_MY_COURSE_LIST: set('courseList'),
    SET_MY_COURSE_MORE: set('courseListMore'),
    SET_COURSE_STATE_ORDERBY: set('statusCondition'),
    SET_COURSE_TYPE_ORDERBY: set('requireCondition'),
    SET_COURSE_TIME_ORDERBY: set('orderBy'),
  },
}
