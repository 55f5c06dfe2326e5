/*
 * Holds the community's addresses in tables that all go through `at`, which puts urlRoot straight
 * before the path. Four of the tables are functions, so each call reads the settings again, while
 * `expert` is a plain object filled at import. Several keys share one address, as following and
 * unfollowing both do with `ask-bar/attention`, so the caller's request has to tell them apart.
 * Addresses that end in a slash, such as `questionDetail`, need something appended.
 */
import { at } from './at'

/** Feeds, marks of posts and the first visit of the community. */
export const indexApi = () => ({
  hotTopicUrl: at('ask-bar/topic/hot'),
  activeExpertUrl: at('ask-bar/expert/active-experts'),
  activeAllQuestion: at('ask-bar/trend/trends-question'),
  relateToMeUrl: at('ask-bar/trend/scroll/trends-mine'),
  allDynamicUrl: at('ask-bar/trend/scroll/recommend'),
  articlShareUrl: at('ask-bar/trend/trends-article'),
  shareUrl: at('ask-bar/praise'),
  notShareUrl: at('ask-bar/my-share/unpraise'),
  articleDetailUrl: at('ask-bar/audit/questionDetail'),
  askFollowUrl: at('ask-bar/attention'),
  addOrDeleteFollowUrl: at('ask-bar/attention'),
  /** A route of the client, for links to a post. */
  shareOutSideUrl: '#/qDetails',
  reportUrl: at('ask-bar/accuse'),
  userAskMessageUrl: at('ask-bar/attention/attention-count'),
  groomTopicNumberUrl: at('ask-bar/topic/recommend'),
  groomExpertNumberUrl: at('ask-bar/expert/recommends'),
  saveTopicAndExpertUrl: at('ask-bar/attention/batch-insert'),
  askCloseSomeOneMessageUrl: at('ask-bar/question/close'),
  askActionSomeOneMessageUrl: at('ask-bar/question/active'),
  questionDetail: at('ask-bar/question/'),
  callMy: at('message-cloud/message-at-me'),
  updateShare: at('ask-bar/question/update-share/'),
  followExpert: at('ask-bar/attention/expert-page-merge'),
})

/** One post, its discussions and their replies. */
export const questionDetails = () => ({
  deleteQuestionUrl: at('ask-bar/question'),
  questionDetailsUrl: at('ask-bar/question/new'),
  subscribeSubmitUrl: at('ask-bar/subscription/front/subscription'),
  subscribeSummaryUrl: at('ask-bar/subscription/subscription-note'),
  questionReplyUrl: at('ask-bar/discuss'),
  minganciUrl: at('system/sensitive/judge-str'),
  discussDatasUrl: at('ask-bar/discuss/reply'),
  deleteSomeOneMessageUrl: at('ask-bar/discuss'),
  addBoutiqueQuestionSelftUrl: at('ask-bar/question/essence'),
  addBoutiqueQuestionReplytUrl: at('ask-bar/discuss/essence'),
  deleteBoutiqueQuestionSelftUrl: at('ask-bar/question/unessence'),
  deleteBoutiqueQuestionReplytUrl: at('ask-bar/discuss/unessence'),
  topReplyUrl: at('ask-bar/discuss/top'),
  untopReplyUrl: at('ask-bar/discuss/untop'),
  articleTopReplyUrl: at('ask-bar/question/top'),
  articleUntopReplyUrl: at('ask-bar/question/untop'),
  getReplyDatasUrl: at('ask-bar/discuss'),
  getJFPowerUrl: at('ask-bar/question/access'),
  isRewardUrl: at('system/reward/front/is-reward'),
})

/**
 * The topic square reads from two services: the topic types come from `system`, everything else
 * from `ask-bar`. `topicSquareAttentionUrl` and `topicSquareCancelAttentionUrl` are the same
 * address, so changing one path without the other would split a pair that differs only in how it
 * is requested. No slash ends these paths: with a urlRoot of `api/`, `topicSquareDetailUrl` is
 * `api/ask-bar/topic`, and whoever adds an id must bring the slash.
 */
export const topicSquare = () => ({
  topicSquareTypeUrl: at('system/topic-type/frontPage'),
  topicSquareListUrl: at('ask-bar/topic/type'),
  topicSquareSearchUrl: at('ask-bar/topic/name'),
  topicSquareAttentionUrl: at('ask-bar/attention'),
  topicSquareCancelAttentionUrl: at('ask-bar/attention'),
  topicSquareIsAttentionUrl: at('ask-bar/attention/is-attention'),
  topicSquareDetailUrl: at('ask-bar/topic'),
  topicTrendUrl: at('ask-bar/trend/trends-topic'),
  topicHotQuesUrl: at('ask-bar/question/hot-questions'),
  topicWaitReplyUrl: at('ask-bar/question/topic-wait-discuss'),
  topicArticleShareUrl: at('ask-bar/trend/article-topic'),
})

/** What the editors send and offer. */
export const questionAPI = () => ({
  submit: at('ask-bar/question/question'),
  shareAsk: at('ask-bar/question/share'),
  submitArticle: at('ask-bar/question/article'),
  editArticle: at('ask-bar/question/update-article-app'),
  editQuestion: at('ask-bar/question/update-question-app'),
  editDiscuss: at('ask-bar/discuss/update-discuss-app'),
  relateQuestion: at('ask-bar/question/find-releated'),
  articleHotTags: at('system/topic/hot'),
  articleTotalTags: at('system/topic/select'),
  articleTagTypes: at('system/topic-type/front'),
  articleTagAdd: at('system/topic/quick-add'),
  articleUploadImg: at('system/file/upload?dir=image'),
})

/**
 * Unlike the functions above, this object calls `at` while the module loads. The settings must be
 * readable before the first import, and a urlRoot that changes afterwards reaches the other tables
 * at their next call but not this one. `frontPage` and `myfrontPage` hold the same address, and
 * `myExpert` equals `followExpert` of `indexApi`.
 */
export const expert = {
  list: at('ask-bar/expert/experts'),
  attention: at('ask-bar/attention'),
  frontPage: at('system/topic-type/frontPage'),
  details: at('ask-bar/expert/front'),
  discuss: at('ask-bar/discuss/expert-discuss'),
  articles: at('ask-bar/question/expert-content'),
  praise: at('ask-bar/praise'),
  accuse: at('ask-bar/accuse'),
  myExpert: at('ask-bar/attention/expert-page-merge'),
  myfrontPage: at('system/topic-type/frontPage'),
}
