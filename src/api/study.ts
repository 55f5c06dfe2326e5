/*
 * Gives the course pages the addresses they ask for the catalogue, details, progress, scores,
 * collecting and sharing. Back-end paths go through `at`, directly or by the local helper `front`,
 * which covers what lies beneath `course-study/course-front`. The object is built inside the
 * function, so a caller that keeps it also keeps the addresses as they were at that call.
 */
import { at } from './at'

/** Addresses of courses, built anew at each call. */
export function courseAPI() {
  // The path comes without a leading slash: `front('info')` asks `at` for
  // `course-study/course-front/info`. The bare `course-study/course-front` is written out below,
  // since an empty path would leave a slash at its end.
  const front = (path: string) => at(`course-study/course-front/${path}`)

  // Some entries carry an open query. `coursePublishClient` ends in `ids=` and takes the value
  // directly, whereas `courseRelatedUrl` already has `businessType=0`, so a further parameter
  // needs `&`. The two that start with `/#/` are pages of the client and don't pass through `at`.
  return {
    courseListByIdsUrl: at('course-study/course-info/front/find-by-ids'),
    coursePublishClient: at('course-study/course-info/ids?ids='),
    courseListUrl: at('course-study/course-front'),
    courseDetailUrl: front('info'),
    coursePreviewlUrl: front('preview'),
    courseRelatedUrl: at('course-study/course-info/related?businessType=0'),
    courseTopicUrl: at('course-study/topic'),
    courseWare: at('course-study/course-ware/front'),
    courseWs: at('exam/ws/course'),
    memberCompany: front('member-company'),

    hierarchy: at('course-study/course-category/hierarchy'),
    categoryUrl: at('course-study/course-category/front'),
    categoryFirst: at('course-study/course-category/front/first'),
    categoryChildren: at('course-study/course-category/front/children'),
    organizationMenuSet: at('course-study/course-category/front-organization'),

    registerStudyUrl: front('registerStudy'),
    courseProgressUrl: front('course-section-progress'),
    courseListProgress: front('course-info-progress'),
    startProgressUrl: front('start-progress'),
    startStudyUrl: front('start-study'),
    videoProgressUrl: front('video-progress'),
    docProgressUrl: front('doc-progress'),
    progressUpdate: front('course-progress-update'),
    offlineStudyTime: front('batch-study-progress'),
    offlineCount: front('offline-count'),
    getCourseRule: at('system/rule-config/key'),

    getMp4Files: at('course-study/file/info-app'),
    getScormTree: at('course-study/course-file/scorm/tree'),
    getScormProgress: at('course-study/course-file/start-progress'),
    basicExamByIds: at('exam/exam/front/find-by-ids'),

    getScoreUrl: at('course-study/score'),
    submitScoreUrl: front('score'),
    submitScoreMatchUrl: at('microclass/works/member-mark-score'),
    systemTopicUrl: at('system/topic/ids'),
    systemCollectUrl: at('system/collect'),
    knowledgeCollectUrl: at('course-study/knowledge/collectCount'),
    shareCount: front('count-share'),
    researchShareCount: at('exam/research-activity/share'),
    shareCourseDetailUrl: '/#/courseDetials?',
    shareStudyBillUrl: '/#/studybill?',
  }
}
