import { lazily } from '../lazily'

/** The member's post, those it may lead to, and what they ask to be learned. */
export const jobs = {
  state: {},
  actions: lazily(() => import('./jobActions'), {
    getJobsList: 0,
    getJobDetail: 0,
    getJobCourseList: 0,
    getProgressCourseList: 0,
  }),
}
