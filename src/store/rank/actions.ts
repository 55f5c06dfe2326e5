/*
 * Fetches the ranking boards and the member's own place on each. Both requests remember, before
 * they wait, which request is the latest for their board and what `state.asked` was; a reply is
 * committed only if neither has changed. `clearList` empties the boards through the same mutation
 * that fills them.
 */
import rankAPI from '@/api/rank'
import { http } from '@/commons/network/http'
import { latest } from '../latest'
import { type Id, type Listed, listOf } from '../records'
import type { Context } from '../types'
import type { CurrentRank, RankRow, RankState, RankType } from './store'

/**
 * The first address gives the whole board, the second the member's own place. The `Record` type
 * makes the compiler demand a pair for every `RankType`.
 */
const boards: Record<RankType, [board: string, own: string]> = {
  course: [rankAPI.rankCourseUrl, rankAPI.getCourseUrl],
  time: [rankAPI.rankStudyTimeUrl, rankAPI.getStudyTimeUrl],
  integral: [rankAPI.rankIntegralUrl, rankAPI.getIntegralUrl],
  hour: [rankAPI.rankCourseHour, rankAPI.getHourUrl],
  credit: [rankAPI.rankCredit, rankAPI.getCreditUrl],
}

interface Board {
  type: RankType
  organizationId: Id
  dataRange: Id
}

/** Whoever studied no more than a minute has no place. */
const LEAST_SECONDS = 60

/** Resolves with nothing where the rows that are there were enough. */
export async function getRankList(
  { state, commit }: Context<RankState>,
  {
    type,
    organizationId,
    dataRange,
    refresh,
    endFn,
  }: Board & { refresh?: boolean; endFn?: () => void },
): Promise<RankRow[] | undefined> {
  // Rows are kept by board type alone, so another organisation or range needs `refresh` or a
  // `clearList` first. An empty board has length 0 and is asked for again.
  if (!refresh && state.rankList[type]?.length) return undefined
  const isWanted = latest(`rank ${type}`)
  const asked = state.asked
  // `type` in the query is the range of the data; the board itself is chosen by the address.
  const query = { size: 100, organizationId, type: dataRange }
  const rows = listOf(await http.get<Listed<RankRow>>(boards[type][0], query))
  const items =
    type === 'time' ? rows.filter(({ studyTime = 0 }) => studyTime > LEAST_SECONDS) : rows
  // The boards may have been emptied for another organisation meanwhile.
  if (isWanted() && asked === state.asked) commit('GET_RANK_LIST', { type, items })
  // Runs for an outdated reply too, but not after a failed request, as the await has thrown by
  // then.
  endFn?.()
  return items
}

export async function clearList({ commit }: Context<RankState>): Promise<void> {
  commit('GET_RANK_LIST', { type: 'clear' })
}

/** The member's own place; 0 or nothing without one. */
export async function getCurrentRank(
  { state, commit }: Context<RankState>,
  { type, organizationId, dataRange }: Board,
): Promise<void> {
  const isWanted = latest(`own rank ${type}`)
  const asked = state.asked
  const query = { organizationId, type: dataRange }
  const reply = await http.get<CurrentRank | CurrentRank[]>(boards[type][1], query)
  // A list is reduced to its first row, and an empty one to an empty object; a single record
  // passes as it is.
  const item = Array.isArray(reply) ? (listOf(reply)[0] ?? {}) : reply
  if (isWanted() && asked === state.asked) commit('GET_CURRENT_RANK', { type, item })
}

export interface RankModule {
  moduleCode?: string
  code?: string
  dataRange?: Id | null
}

/** The modules of a home page. */
export const getHomeModule = (_: Context<RankState>, homeConfigId: Id): Promise<RankModule[]> =>
  http.get<Listed<RankModule>>(rankAPI.getHomeModule, { homeConfigId, clientType: 2 }).then(listOf)
