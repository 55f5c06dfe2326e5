import { at } from './at'

/** Addresses of the challenge game, built anew at each call. */
export const gameAPI = () => ({
  gameList: at('exam/game/front/list'),
  gameEnter: at('exam/game-section/front/enter'),
  gameSectionList: at('exam/game/front/section-list'),
  postQuestion: at('exam/game-section/front/next-question'),
  skipQuestion: at('exam/game-section/front/skip-question'),
  gameReview: at('exam/game-section/front/review'),
  gameRank: at('exam/game/front/rank-total'),
  gameSectionRank: at('exam/game/front/rank-section'),
  memberInfo: at('exam/game/front/member-info'),
  userRank: at('exam/game/front/rank-section-current-user'),
  userTotalRank: at('exam/game/front/rank-total-current-user'),
})
