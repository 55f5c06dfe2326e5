/*
 * Holds the lists of the competition home screen and the mutations that fill them. The actions,
 * loaded with their first dispatch, commit a first page as a replacement and a later one as an
 * addition. Details, entries and comments aren't kept here but returned to whoever dispatched.
 */
import { lazily } from '../lazily'
import { newRows, sameId } from '../records'
import { sets } from '../sets'
import type { CompetitionBanner, CompetitionRecord, WorksRecord } from './types'

const state = {
  matchIndexDatas1: [] as CompetitionRecord[],
  /** Recommended works. */
  matchIndexDatas2: [] as WorksRecord[],
  /** The latest works. */
  matchIndexDatas3: [] as WorksRecord[],
  matchIndexBannerDatas: [] as CompetitionBanner[],
}
export type MatchState = typeof state

const set = sets<MatchState>()
const MOST_BANNERS = 10

export const match = {
  state,

  mutations: {
    MATCH_SET_MATCH_INDEX_ALL: set('matchIndexDatas1'),
    /** The list follows who has joined or left on the competition's own page. */
    MATCH_SET_MEMBER_COUNT(
      { matchIndexDatas1 }: MatchState,
      { id, scjoinMemberCount }: CompetitionRecord,
    ) {
      const row = matchIndexDatas1.find((one) => sameId(one.id, id))
      // Compared with undefined and not by truthiness, so that a count of 0 is written too. A
      // competition that isn't among the loaded rows changes nothing.
      if (row && scjoinMemberCount !== undefined) row.scjoinMemberCount = scjoinMemberCount
    },
    MATCH_SET_MATCH_INDEX_ALL_MORE(match: MatchState, more: CompetitionRecord[]) {
      // Adds to the end of the list in place, so pages have to be committed in their order.
      match.matchIndexDatas1.push(...newRows(match.matchIndexDatas1, more))
    },
    MATCH_SET_MATCH_INDEX_ESSENCE: set('matchIndexDatas2'),
    MATCH_SET_MATCH_INDEX_ESSENCE_MORE(match: MatchState, more: WorksRecord[]) {
      match.matchIndexDatas2.push(...newRows(match.matchIndexDatas2, more))
    },
    MATCH_SET_MATCH_INDEX_WORKS: set('matchIndexDatas3'),
    MATCH_SET_MATCH_INDEX_WORKS_MORE(match: MatchState, more: WorksRecord[]) {
      match.matchIndexDatas3.push(...newRows(match.matchIndexDatas3, more))
    },
    MATCH_SET_MATCH_INDEX_BANNER(match: MatchState, banners: CompetitionBanner[]) {
      // Cuts a copy: of 12 banners the store keeps the first 10, while the array the action
      // returns still has 12.
      match.matchIndexBannerDatas = banners.slice(0, MOST_BANNERS)
    },
  },

  actions: lazily(() => import('./actions'), {
    matchIndexGetAll: 0,
    matchIndexGetWorksAndEssence: 0,
    matchIndexGetBanner: 0,
    getMatchDetail: 0,
    checkoutMatchPower: 0,
    getMatchDetailWorks: 0,
    getWorksId: 0,
    getProcessIds: 0,
    postMatchSignup: 0,
    getCancelMatchSignup: 0,
    postReply: 0,
    getAwardWorks: 0,
    juryMarkScore: 0,
    getMatchCommonList: 0,
    matchDelComment: 0,
  }),
}
