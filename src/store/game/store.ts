/*
 * Gives the store the game's actions by name and leaves the import of their code to lazily.
 */
import { lazily } from '../lazily'

export const game = {
  state: {},
  actions: {
    ...lazily(() => import('./gameActions'), {
      getGameList: 0,
      gameEnter: 0,
      gameSectionList: 0,
      postQuestion: 0,
      skipQuestion: 0,
      gameReview: 0,
      gameRank: 0,
      gameMemberInfo: 0,
      gameUserRank: 0,
    }),
  },
}
