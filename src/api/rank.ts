import { settings } from '@/commons/session/settings'

const { urlRoot } = settings().global

/** Addresses of the leaderboards. */
export default {
  rankCourseUrl: `${urlRoot}course-study/course-total/course-finish-count`,
  rankStudyTimeUrl: `${urlRoot}course-study/course-total/course-study-time`,
  rankIntegralUrl: `${urlRoot}system/integral-result/rank-integral-total`,
  rankCourseHour: `${urlRoot}system/course-hour/rank`,
  rankCredit: `${urlRoot}system/credit/rank`,
  getCourseUrl: `${urlRoot}course-study/course-total/finish-count-my`,
  getStudyTimeUrl: `${urlRoot}course-study/course-total/study-time-my`,
  getIntegralUrl: `${urlRoot}system/integral-result/getIntegralRank`,
  getHourUrl: `${urlRoot}system/course-hour/my-rank`,
  getCreditUrl: `${urlRoot}system/credit/my-rank`,
  getHomeModule: `${urlRoot}system/home-module`,
}
