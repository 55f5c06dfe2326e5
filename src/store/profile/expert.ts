import { lazily } from '../lazily'

/** The member's own corner of the community: as a reader, an expert, and one who manages topics. */
export const expert = {
  actions: {
    ...lazily(() => import('./ownAskActions'), {
      getFollowAllDatas: 0,
      topicmanager: 0,
      getFollowContentDatas: 0,
      getFollowMyQuestionDatas: 0,
      getFollowMyArticleDatas: 0,
      getFollowMyAnswerDatas: 0,
      getMySubscribe: 0,
      closeSomeOneMessage: 0,
      reportResult: 0,
      getFrontPage: 0,
      expertList: 0,
      getMyRewardIntegral: 0,
      getReceivedAndGivenList: 0,
    }),
    ...lazily(() => import('./expertActions'), {
      getProfileExpertList: 0,
      setProfileExpertAttention: 0,
      delProfileExpertAttention: 0,
      setProfileExpertPraise: 0,
      delProfileExpertPraise: 0,
      closeProfileQuestion: 0,
      activeProfileQuestion: 0,
      delProfileQuestion: 0,
      setProfileReport: 0,
      getProfileExpertDetail: 0,
      getProfileExpertContentNumber: 0,
      getProfileTags: 0,
      getProfileTagsList: 0,
      setProfileTopic: 0,
    }),
    ...lazily(() => import('./reviewActions'), {
      getTopicDatas: 0,
      getAuditDatas: 0,
      getReport: 0,
      getQuestionDetail: 0,
      getDiscussDetail: 0,
      putVerifyBtn: 0,
    }),
  },
}
