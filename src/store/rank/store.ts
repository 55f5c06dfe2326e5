import { lazily } from '../lazily'
import type { Id } from '../records'

/** Courses finished, study time, points, class hours and credits. */
export type RankType = 'course' | 'time' | 'integral' | 'hour' | 'credit'

export interface RankRow {
  id?: Id
  memberId?: Id
  memberName?: string
  avater?: string | null
  headPortrait?: string | null
  organizationOrgName?: string | null
  companyName?: string | null
  organizationName?: string | null
  orgName?: string | null
  /** Courses finished. */
  count?: number
  /** In seconds. */
  studyTime?: number
  totalScore?: number
  /** Credits. */
  studyScore?: number
  courseHour?: number
}

/** The member's own row with its place; the name of that field is this client's choice. */
export type CurrentRank = RankRow & { rank?: number | null }

const state = {
  rankList: {} as Partial<Record<RankType, RankRow[]>>,
  currentRank: {} as Partial<Record<RankType, CurrentRank>>,
  /** Counts how often all was forgotten, to know late replies by. */
  asked: 0,
}
export type RankState = typeof state

type Listing = { type: 'clear' } | { type: RankType; items: RankRow[] }

export const rank = {
  state,
  mutations: {
    GET_RANK_LIST(rank: RankState, listing: Listing) {
      if (listing.type === 'clear') {
        Object.assign(rank, { rankList: {}, currentRank: {}, asked: rank.asked + 1 })
      } else {
        rank.rankList = { ...rank.rankList, [listing.type]: listing.items }
      }
    },
    GET_CURRENT_RANK(rank: RankState, { type, item }: { type: RankType; item: CurrentRank }) {
      rank.currentRank = { ...rank.currentRank, [type]: item }
    },
  },
  actions: lazily(() => import('./actions'), {
    getRankList: 0,
    clearList: 0,
    getCurrentRank: 0,
    getHomeModule: 0,
  }),
}
