import { at } from '../at'

/** Addresses of a member's posts, built anew at each call. */
export const jobsAPI = () => ({
  jobs: {
    list: at('human/position/my'),
    detail: at('human/position/dev-position'),
    courseList: at('course-study/course-front/course-info-progress'),
    courseProgressList: at('course-study/course-info/front/find-by-ids'),
  },
})
