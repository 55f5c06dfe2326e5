import { at } from './at'

/** Addresses of a member's subordinates, built anew at each call. */
export const subordinateAPI = () => ({
  list: at('course-study/course-study-progress/find-my-subordinate-sort'),
  defaultlist: at('course-study/course-study-progress/find-my-subordinate'),
  statistics: at('course-study/course-study-progress/subordinate-statistics'),
})
