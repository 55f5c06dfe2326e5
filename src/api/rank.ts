import { at } from './at'

/** Addresses of the leaderboards. */
export default {
  rankCourseUrl: at('course-study/course-total/course-finish-count'),
  rankStudyTimeUrl: at('course-study/course-total/course-study-time'),
  rankIntegralUrl: at('system/integral-result/rank-integral-total'),
  rankCourseHour: at('system/course-hour/rank'),
  rankCredit: at('system/credit/rank'),
  getCourseUrl: at('course-study/course-total/finish-count-my'),
  getStudyTimeUrl: at('course-study/course-total/study-time-my'),
  getIntegralUrl: at('system/integral-result/getIntegralRank'),
  getHourUrl: at('system/course-hour/my-rank'),
  getCreditUrl: at('system/credit/my-rank'),
  getHomeModule: at('system/home-module'),
}
