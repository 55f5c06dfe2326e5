/*
 * Extends the small tables of `firstHome.ts` to the full ones: `indexApi` for the portal, search
 * and assistant, `messageApi` for messages and tasks. Both spread the smaller table into a new
 * object, so a shared address is written down once and callers of the full table still find it
 * under the same key. Nearly all addresses are urlRoot plus a path. The exception is
 * `assistantAction`, which has a host of its own from `window.deployment`.
 */
import { at } from './at'
import { firstHomeApi, unreadApi } from './firstHome'

/** Addresses of the home portal, search and voice assistant, built anew at each call. */
export function indexApi() {
  // Read at each call and not at import, so `window.deployment` needs to exist only once
  // `indexApi` is called. It must be an object by then, since destructuring undefined throws. A
  // missing `assistantHost` is fine.
  const { assistantHost } = window.deployment

  return {
    ...firstHomeApi(),
    homeNewMore_URL: at('system/home-news/homePages'),
    homeNewDetails_URL: at('system/home-news/detail'),
    homeGuessYouLickTopic_URL: at('course-study/course-info/topic'),

    homeUser_URL: at('human/member/edit-detail'),
    homeImgUpload_URL: at('/human/file/upload'),
    homePortrait_URL: at('human/member/update-person'),
    homeTopicList_URL: at('system/topic/select/pages'),
    homeSetTopicFollow_URL: at('human/member/topic'),
    homeSetFirst_URL: at('human/member/init-setting'),
    homeSaveUserBackDatas: at('system/feedback'),
    homeLottery: at('microclass/front/lottery-activity/scan-code'),

    homeCourseSearch_URL: at('course-study/course-front'),
    homeSubjectSearch_URL: at('course-study/subject/front'),
    homeExamSearch_URL: at('exam/exam/activity-list'),
    homeActivitySearch_URL: at('exam/research-activity/activity-list'),
    homeGenseeSearch_URL: at('course-study/gensee/activity-list'),
    homeClass_URL: at('training/student/class-info/activity-list'),
    homeQuestionSearch_URL: at('ask-bar/question/find-search-content'),
    homeExpert_URL: at('ask-bar/expert/findExpert'),
    homeTopicExpert_URL: at('ask-bar/topic/name'),
    homeKnowledgeExpert_URL: at('course-study/knowledge/front'),
    homeMatchSearch_URL: at('microclass/competition/front'),
    homeHotTopicDatas_URL: at('system/topic/hot-all'),
    homeHotTopicGetTrueDatas_URL: at('system/topic/ids'),
    homeHotTopicCourseDatas_URL: at('course-study/course-front/hotTopicIds'),
    homeHotTopicSubjectDatas_URL: at('course-study/subject/hotTopicIds'),
    homeHotTopicKnowledgeDatas_URL: at('course-study/knowledge/topics'),
    viocesearch: at('assistant/aggregate/resource'),
    unitServiceAPI: at('assistant/unit20/chat'),
    unitConfig: at('assistant/unit20/config'),
    getAccessToken: at('assistant/unit20/token'),
    botCategory: at('assistant/unit20/bot-category'),
    /** Empty where the deployment names no such service. */
    assistantAction: assistantHost && `${assistantHost}/assistant-action`,

    my: {
      list: at('message-cloud/message-at-me'),
      count: at('message-cloud/message-at-me/get-count'),
    },

    homebuNew_URL: at('system/home-news/business-home'),
    homeGuessYouLikeDatas: at('course-study/course-info/front/recommend/find-by-ids'),
    homeMessageNoticeNotReady: at('message-cloud/message-notice/getCount'),
    homeSignUp_URL: at('train/sign-up/find-by-code'),
    homeGetClassPower: at('course-study/gensee/ids-filter'),
    homeGetGenseePower: at('course-study/gensee/ids-filter'),
    homeGetExamPower: at('exam/exam/front/find-by-audient'),
    homeGetActivityPower: at('exam/research-activity/ids-filter'),
    homeGetCoursePower: at('course-study/course-info/ids-study-filter'),
    homeGetSubjectPower: at('course-study/course-info/ids-study-filter'),
  }
}

/** Addresses of the message centre, built anew at each call. */
export function messageApi() {
  // `unreadApi` adds just `homeAllMessageNumber`. `homeNoticeMessageNumber` is the same address as
  // `homeMessageNoticeNotReady` in `indexApi`, and `homeMessageNotice_URL` the same as
  // `homeMessageDetails_URL`, so a path that moves on the back end has to be changed under both
  // keys.
  return {
    homeSatisfiedResearch_URL: at('training/activity-student-progress/evaluate-satisfaction'),
    homeMessageMarkPapers_URL: at('exam/to-do/mark-papers/page'),
    homeMessageAuditWorks_URL: at('course-study/study-task/audit-works'),
    homeMessageReport_URL: at('training/class-student-report'),
    ...unreadApi(),
    homeNoticeMessageNumber: at('message-cloud/message-notice/getCount'),
    homeDeleteMessage: at('message-cloud/message-notice/removeAll'),
    homeMessageNotice_URL: at('message-cloud/message-notice'),
    homeMessageDeleteSomeOne_URL: at('message-cloud/message-notice/markRead'),
    homeStudyTask_URL: at('course-study/study-task'),
    homeStudyTaskStudent_URL: at('course-study/study-task/find-progress'),
    homeStudyTaskStudentOther_URL: at('course-study/study-task/find-people-progress'),
    homeStudyTaskStudentWork_URL: at('course-study/file/safe'),
    homeMessageDetails_URL: at('message-cloud/message-notice'),
    homeWorkSubmit_Url: at('course-study/study-task/submit'),
    homeClassWorkAudit_URL: at('train/task-member/approval'),
    homeStudyProgress_URL: at('course-study/study-task/audit'),
    homeApproval_URL: at('system/student-approved-record-like'),
    serviceTime: at('system/setting/time'),
  }
}
