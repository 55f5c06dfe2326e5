import { settings } from '@/commons/session/settings'

const { urlRoot } = settings().global

/** Addresses of competitions and their works. */
export default {
  matchIndexAll: `${urlRoot}microclass/competition/front`,
  matchIndexWorksAndEssence: `${urlRoot}microclass/works-front/front/find`,
  matchIndexBanner: `${urlRoot}microclass/competition-banner/find`,
  matchWorksId: `${urlRoot}microclass/works/getWorksId?processWorksId=`,
  matchProcessIds: `${urlRoot}microclass/works/getProcessIds?worksId=`,
  matchDetail: `${urlRoot}microclass/competition/detail/`,
  matchDetailWorks: `${urlRoot}microclass/works-front/front/find`,
  matchSignup: `${urlRoot}microclass/competition-regist`,
  matchCancelSignup: `${urlRoot}microclass/competition-regist/cancel`,
  matchReply: `${urlRoot}system/comment`,
  matchAwardWorks: `${urlRoot}microclass/works-front/prize-works`,
  juryMarkScore: `${urlRoot}microclass/works-jury/mark-score`,
}
