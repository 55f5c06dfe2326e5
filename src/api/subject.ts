/*
 * Gives the addresses for subjects, their chapters, progress and rankings, and separately those
 * for class homework. Both functions build a plain object from `at` at the time of the call and
 * share no state. The `find-by-ids` entries cover the kinds of content that a subject can hold,
 * with a service path for each kind.
 */
import { at } from './at'

/** Addresses of subjects, built anew at each call. */
export function subjectAPI() {
  // Some addresses stand under two names: `subjectRegisterUrl` equals `registerSubjectUrl`, and
  // `subExam` equals `basicExamByIds`. Change both of a pair together. `subjectDetailShareUrl` is
  // a hash route of the client, so it skips `at`.
  return {
    subjectListUrl: at('course-study/subject/front'),
    subjectHot: at('system/topic/hot'),
    subjectHotList: at('course-study/subject/front-subject-recommend'),
    getSubjectType: at('course-study/subject'),
    hasRegister: at('course-study/subject/has-register'),
    subjectRegisterUrl: at('course-study/course-front/register-pc'),
    registerSubjectUrl: at('course-study/course-front/register-pc'),
    subjectDetailUrl: at('course-study/subject/chapter-progress'),
    subjectDetailRelated: at('course-study/course-info/related'),
    subjectDetailShareUrl: '#/subjectDetail?',
    faceProgress: at('course-study/course-front/chapter-face-progress'),
    urlstatus: at('course-study/course-front/url-progress'),
    subjectRank: at('course-study/course-study-progress/list'),
    subjectRankMore: at('course-study/course-study-progress/page-list'),
    subRankContent: at('human/member/edit-detail'),
    topic: at('system/topic'),

    subCourse: at('course-study/course-info/front/find-by-ids'),
    subGensee: at('course-study/gensee/front/find-by-ids'),
    subExam: at('exam/exam/front/find-by-ids'),
    basicExamByIds: at('exam/exam/front/find-by-ids'),
    subResearch: at('exam/research-activity/front/find-by-ids'),
    subJob: at('course-study/study-task/find-by-ids'),
  }
}

/** Addresses of class homework. */
export const jobAPI = () => ({
  jobLists: at('training/student/class-info/get-activity-section-business-list'),
  jobDetailUrl: at('course-study/course-front/section'),
  jobNum: at('course-study/study-task/find-submit-person'),
})
