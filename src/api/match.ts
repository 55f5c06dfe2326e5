import { at } from './at'

/** Addresses of competitions and their works. */
export default {
  matchIndexAll: at('microclass/competition/front'),
  matchIndexWorksAndEssence: at('microclass/works-front/front/find'),
  matchIndexBanner: at('microclass/competition-banner/find'),
  matchWorksId: at('microclass/works/getWorksId?processWorksId='),
  matchProcessIds: at('microclass/works/getProcessIds?worksId='),
  matchDetail: at('microclass/competition/detail/'),
  matchDetailWorks: at('microclass/works-front/front/find'),
  matchSignup: at('microclass/competition-regist'),
  matchCancelSignup: at('microclass/competition-regist/cancel'),
  matchReply: at('system/comment'),
  matchAwardWorks: at('microclass/works-front/prize-works'),
  juryMarkScore: at('microclass/works-jury/mark-score'),
}
