/*
 * Builds the addresses in two functions that read urlRoot anew at each call. `home.ts` spreads
 * both results into its own tables, `firstHomeApi` into `indexApi` and `unreadApi` into
 * `messageApi`, so a key renamed or removed here changes there as well. The `homeLayoutDatas_`
 * keys differ by kind of content, yet `_special` and `_course` share one address.
 */
import { at } from './at'

/* Those of `home.ts` that the home page itself asks: only they travel with the start. */

export const firstHomeApi = () => ({
  homeConfigUrl: at('system/home-module'),
  homeIdUrl: at('system/home-config/config'),
  homeOrganizeUrl: at('system/home-config/organization'),
  homebusinessUrl: at('system/business-home-config/organization'),
  homeBottomSetUrl: at('system/home-footer'),
  skinPeelerUrl: at('system/skin-config'),
  homeAdvertUrl: at('system/home-advertisement'),
  homeTeacherBillBoardUrl: at('training/home-lecturer'),
  homeLayoutDatas: at('system/home-content'),
  homeLayoutDatas_special: at('course-study/course-info/front/find-by-ids'),
  homeLayoutDatas_course: at('course-study/course-info/front/find-by-ids'),
  homeLayoutDatas_directSeeding: at('course-study/gensee/front/find-by-ids'),
  homeLayoutDatas_examination: at('exam/exam/front/find-by-ids'),
  homeLayoutDatas_survey: at('exam/research-activity/front/find-by-ids'),
  homeLayoutDatas_class: at('training/student/class-info/front/find-by-ids'),
  homeHotKnowledge_URL: at('course-study/knowledge/rank-browse-count'),
  homeHotQuestion_URL: at('ask-bar/question/home-hot'),
  homeHotTopic_URL: at('system/topic/rank-watch'),
  homeTopicTrueDatas: at('ask-bar/attention/is-attention-by-topics'),
  homeNew_URL: at('system/home-news'),
  homeNewestOrHottest: at('course-study/rank-study/cached'),
  homeGuessYouLike_URL: at('course-study/course-info/front/recommend'),
  homeFirst_URL: at('system/setting'),
})

/**
 * Apart from `firstHomeApi`, so that `messageApi` can take in the count without the rest of the
 * home page's addresses.
 */
export const unreadApi = () => ({ homeAllMessageNumber: at('system/msg-count') })
