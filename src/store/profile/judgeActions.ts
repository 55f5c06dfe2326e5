/*
 * Reads and changes the member's works, competitions and score sheets, for those who enter them
 * and those who judge them. The list functions name each field they send and fill the optional
 * filters with an empty string, so extra fields of the caller don't reach the server. The score
 * functions pass their parameters or form on as given. No function commits to the store, so the
 * caller keeps the result.
 */
import { judgesAPI } from '@/api/profile/judges'
import { addressOf } from '../addressOf'
import { askList } from '../askList'
import { existing } from '../existing'
import { type Fields, http } from '@/commons/network/http'
import type {
  CompetitionRecord,
  JuryAssignment,
  OwnStage,
  OwnWorks,
  ProcessWorks,
  ScoreSheet,
  WorksDetail,
  WorksRecord,
} from '../match/types'
import { type Id, type Page, listOf } from '../records'
import type { Context } from '../types'

/* Each sends one request and tells nothing: its screen knows what to say. */

interface Wanted {
  page: number
  pageSize: number
  name?: string
}

const api = () => judgesAPI().judges

export async function getJudgesList(
  _: Context,
  { page, pageSize, name = '', isScored = '' }: Wanted & { isScored?: Id },
): Promise<Page<JuryAssignment>> {
  const wanted = { page, pageSize, name, isScored }
  const found = await http.get<Page<JuryAssignment>>(api().judgesList, wanted)
  // The rows are counted before the filter and the count is returned as sent. If 10 rows arrive
  // and 2 have no worksInfo, items holds 8 and sent is 10, so a caller that compares with pageSize
  // can still tell a full page.
  const rows = listOf(found)
  // A work can be deleted while it waits for its marks.
  return { ...found, items: rows.filter(({ worksInfo }) => worksInfo), sent: rows.length }
}

/**
 * The mySelf field is fixed here, and callers can't override it.
 */
export const getWorksList = (
  _: Context,
  { page, pageSize, name = '', status = '' }: Wanted & { status?: Id },
): Promise<Page<OwnWorks>> =>
  http.get(api().worksList, { page, pageSize, name, status, mySelf: 'Y' })

export const worksDeatil = (_: Context, id: Id): Promise<WorksDetail> =>
  http.get<WorksDetail>(addressOf(api().worksDeatil, id)).then(existing)

/**
 * The id is joined directly to the end of the address, so it is encoded first: a slash or question
 * mark in it would otherwise change the path.
 */
export const worksProgress = (_: Context, id: Id): Promise<ProcessWorks[]> =>
  askList(api().worksProgress + encodeURIComponent(id))

export const relevantWork = (
  _: Context,
  wanted: { page: number; pageSize: number; processId?: Id; typeId?: Id; worksId: Id },
): Promise<Page<WorksRecord>> => {
  const { page, pageSize, processId = '', typeId = '', worksId } = wanted
  return http.get(api().relevantWork, { page, pageSize, processId, typeId, worksId })
}

export const deleteWork = (_: Context, id: Id): Promise<unknown> =>
  http.delete(addressOf(api().delWork, id))

/**
 * The filter is called isScored here but travels as status.
 */
export const matchList = (
  _: Context,
  { isScored = '' }: { isScored?: Id },
): Promise<CompetitionRecord[]> => askList(api().personalCenter, { status: isScored })

export const matchWorks = (_: Context, competitionId: Id): Promise<OwnStage[]> =>
  askList(api().matchWorks, { competitionId })

export const worksZan = (_: Context, id: Id): Promise<unknown> =>
  http.put(addressOf(api().worksZan, id))

export const scoreTableInfo = (_: Context, params: Fields): Promise<ScoreSheet> =>
  http.get(api().scoreTableInfo, params)

export const editTableInfo = (_: Context, params: Fields): Promise<ScoreSheet> =>
  http.get(api().editTableInfo, params)

export const scoreSubmit = (_: Context, form: Fields): Promise<unknown> =>
  http.post(api().scoreSubmit, form)

/**
 * Uses the same address as scoreSubmit with the id added, and PUT in place of POST, so the form
 * must carry the id of an existing record.
 */
export const scoreEditSubmit = (_: Context, form: Fields & { id: Id }): Promise<unknown> =>
  http.put(addressOf(api().scoreSubmit, form.id), form)

/** The juror's record of a score sheet, opened where there is none. */
export const submitFirst = (
  _: Context,
  params: Fields,
): Promise<{ researchRecord?: { id: Id; status: number } | null }> =>
  http.tell(api().submitFirst, params)
