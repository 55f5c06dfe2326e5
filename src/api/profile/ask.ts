import { at } from '../at'

/** Addresses of the member's own corner of the community, built anew at each call. */
export const ownAskAPI = () => ({
  expert: {
    isExpert: at('ask-bar/expert/mine-simple'),
    details: at('ask-bar/expert/mine'),
    wait: at('ask-bar/question/wait-discuss'),
    myContent: at('ask-bar/question/my-content-list'),
    waitMyDiscuss: at('ask-bar/question/wait-content-discuss'),
    questionClose: at('ask-bar/question/close'),
    active: at('ask-bar/question/active'),
    delDiscuss: at('ask-bar/discuss'),
    delDuestion: at('ask-bar/question'),
    discuss: at('ask-bar/discuss/my-discuss'),
    article: at('ask-bar/question/my-article-list'),
    praise: at('ask-bar/praise'),
    attention: at('ask-bar/attention'),
    accuse: at('ask-bar/accuse'),
    front: at('system/topic-type/front'),
    select: at('system/topic/select'),
    topicUpdate: at('ask-bar/expert/topic-update'),
    contentNumber: at('ask-bar/question/my-content-count'),
  },
  myAsk: {
    getFollowAllUrl: at('ask-bar/attention/attention-count'),
    getFollowContentUrl: at('ask-bar/attention/content-page-merge'),
    getFollowMyQuestionUrl: at('ask-bar/question/my-content-list'),
    getFollowMyArticleUrl: at('ask-bar/question/my-article-list-page-merge'),
    getFollowMyAnswerUrl: at('ask-bar/discuss/my-reply-page-merge'),
    closeSomeOneMessageUrl: at('ask-bar/question/close'),
    myAttentionTopicUrl: at('ask-bar/attention/topic-page-merge'),
    topicmanagerUrl: at('ask-bar/topic-manager'),
    mySubscribeUrl: at('ask-bar/subscription/front/my-subscription'),
  },
  myReward: {
    getRewardIntegralUrl: at('system/reward/front/rewards-integral-sum'),
    getReceivedRewardUrl: at('system/reward/front/received-rewards'),
    getGivenRewardUrl: at('system/reward/front/given-rewards'),
  },
  myManagement: {
    totalTopic: at('ask-bar/audit/topic'),
    verifyList: at('ask-bar/audit'),
    report: at('ask-bar/audit/accuse-detail'),
    questionDetail: at('ask-bar/audit/question-detail'),
    discussDetail: at('ask-bar/audit/discuss-detail'),
    verifyBtn: at('ask-bar/audit'),
  },
})
