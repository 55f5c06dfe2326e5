import { at } from './at'

const info = at('dashboard/info/')
const content = at('dashboard/content/')
const activity = at('dashboard/activity/')
const login = at('dashboard/login-info/')
const report = at('quick-report/reportInfo/')

/**
 * Each figure is asked with the id of its dashboard behind a slash, and where a comment says so with an option
 * of its widget, too.
 */
export default {
  /** Behind it the member's id. */
  dashboard: `${info}member`,
  /** Takes `dashboardId`, `type` from 1 to 5 and `content`. */
  dashReport: `${info}feedback`,
  dashTemplate: `${info}template`,
  dashHot: `${content}topicPersonTime`,
  dashTextLearn: `${content}studyPersonTime`,
  dashTextCoursse: `${content}courseTotalCount`,
  /** Then the type: 1 times, 2 people. */
  dashLineLearn: `${content}studyTrend`,
  /** Then the type. */
  dashLineCourse: `${content}courseTimeRangeComplete`,
  dashColumnLearn: `${content}courseSatisfaction`,
  dashColumnCourse: `${content}courseDateRangeCompleteRate`,
  shareDownload: `${content}courseDownloadCount`,
  shareCollection: `${content}courseCollectionCount`,
  shareShare: `${content}courseShareCount`,
  dashMatrix: `${content}courseStudyMatrix`,
  dashCourseSatisfaction: `${content}courseChapterSectionTypeCount`,
  dashCourseTime: `${content}courseChapterSectionTimeRangeCount`,
  dashRank: `${content}courseTotalCountRank`,
  /** Then what is counted: 1 times, 2 people. */
  fansCourse: `${activity}courseHotRank`,
  fansActivity: `${activity}activityHotRank`,
  courseStudyData: `${activity}courseStudyData`,
  course: `${activity}courseStudy`,
  courseJoinCase: `${activity}courseStudyTrend`,
  train: `${activity}trainStudy`,
  trainCase: `${activity}trainStudyTrend`,
  gensee: `${activity}genseeStudy`,
  /** Then what is wanted: 1 sessions, 2 durations, 3 both. */
  genseeCase: `${activity}genseeStudyTrend`,
  exam: `${activity}examStudy`,
  examCase: `${activity}examStudyTrend`,
  /** The option stands before the id: 0 times, 1 people. */
  orgLoginRank: `${login}orgLoginData`,
  preLoginRank: `${login}personLoginVisitors`,
  loginTerminal: `${login}terminalInfo`,
  loginWay: `${login}loginType`,
  loginCase: `${login}regionLoginVisitors`,
  loginTime: `${login}loginTimeBucket`,
  loginRate: `${login}loginRate`,
  loginTrend: `${login}loginTrend`,
  loginNumber: `${login}loginDistribution`,
  loginFrequency: `${login}loginFrequency`,
  /** No screen asks these. */
  mapcity: `${report}data/engine/position/city`,
  visitHour: `${report}data/engine/site/visitHour`,
  visitDay: `${report}data/engine/site/visitDay`,
  orgStudy: `${report}dashboard/orgstudy/org-study`,
  courseStudyTime: `${report}dashboard/content/course-study-time`,
  courseStudyUpdate: `${report}dashboard/content/course-study-update`,
  visitModule: `${report}dashboard/visit/module`,
  terminal: `${report}data/engine/terminal/list`,
  userstatOnline: `${report}dashboard/userstat/online`,
}
