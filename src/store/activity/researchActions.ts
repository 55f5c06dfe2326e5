import api from '@/api/activity'
import { type Fields, http } from '@/commons/network/http'
import { answered } from '../answered'
import { caughtUp } from '../caughtUp'
import { askList } from '../askList'
import { existing } from '../existing'
import { masked } from '../masked'
import { createOwnChange } from '../ownChange'
import { CROWD_LIMIT } from '../patience'
import { type Id, listOf } from '../records'
import type { Context } from '../types'
import type { Lecturer } from './activityLists'
import type { ResearchState } from './research'
import { paperOf } from './researchPaper'
import {
  type RelativeResearch,
  type ResearchBusinessRecord,
  type ResearchDetail,
  type ResearchMode,
  type ResearchPaper,
  type ResearchRecord,
  type ResearchUserRecord,
  type TranResearchStatus,
  isSubmitted,
} from './researchTypes'

type ResearchContext = Context<ResearchState>

const { res, tran } = api
const ON_PHONE = { clientType: 1 }

const readDetail = (id: Id, limit?: { timeout: number }): Promise<ResearchDetail> =>
  answered(http.get<ResearchDetail>(res.simpleData + encodeURIComponent(id), {}, limit)).then(
    existing,
  )

export const getResearchAction = (_: ResearchContext, id: Id): Promise<ResearchDetail> =>
  readDetail(id)

/** The same when it is about to begin for all who wait for it. */
export const getStartingResearch = (_: ResearchContext, id: Id): Promise<ResearchDetail> =>
  readDetail(id, CROWD_LIMIT)

/** `path` names the topics: "ids?ids=1,2". */
export const getResearchTagsAction = (
  _: ResearchContext,
  path: string,
): Promise<{ id: string; name: string }[]> => askList(api.topic + path)

export const researchAfterAnswerAction = (
  _: ResearchContext,
  wanted: Fields,
): Promise<RelativeResearch[]> => askList(res.relativeResearchs, wanted)

/** Registers that the member opens a questionnaire. */
export const getResearchStatusAction = (
  _: ResearchContext,
  wanted: { researchQuestionaryId: Id },
): Promise<ResearchRecord> => answered(http.post(res.researchActivityAccess, wanted))

export const getResearchListAction = (_: ResearchContext, url: string): Promise<unknown> =>
  answered(http.get(url))

const submissions = {
  submit: res.submit,
  batchSubmit: res.batchSubmit,
  researchSubmit: tran.researchSubmit,
}
export type SubmissionKind = keyof typeof submissions

const submitted = createOwnChange<true>('research')
const nameOf = ({ researchId, businessId }: Fields) => `${researchId} ${businessId}`

export async function submitDataResearchAction(
  context: ResearchContext,
  { api: kind, data }: { api: SubmissionKind; data: Fields },
): Promise<ResearchRecord> {
  const record = await masked(context, () =>
    answered(http.post<ResearchRecord>(submissions[kind], data)),
  )
  submitted.note(kind === 'researchSubmit' ? (data.researchId as Id) : nameOf(data), true)
  return record
}

/**
 * The member's record of a questionnaire that stands by itself. It begins when the member first opens
 * the questionnaire, which links to its questions would skip. Whoever enters waits until it is known.
 */
export async function getResearchRecordAction(
  { dispatch }: ResearchContext,
  { researchId, isEntered = false }: { researchId: Id; isEntered?: boolean },
): Promise<ResearchUserRecord> {
  const ask = () =>
    answered(http.get<ResearchUserRecord>(res.researchStatus, { researchId, ...ON_PHONE }))
  const read = () => submitted.knownTo(ask, isSubmitted, nameOf({ researchId, businessId: '0' }))
  const record = await read()
  if (record.id) return record
  const access = await dispatch('getResearchStatusAction', { researchQuestionaryId: researchId })
  if (!access.id) return record
  return isEntered ? caughtUp(Date.now(), read, ({ id }) => Boolean(id)) : read()
}

export interface BusinessResearch {
  id: Id
  /** The class, class activity or course that it belongs to. */
  businessId: Id
}

/** Asks how far the member is; `gettersResearchData` and `gettersClassLectures` then say it, too. */
export async function getBusinessResearchAction(
  { commit, dispatch }: ResearchContext,
  { id, businessId }: BusinessResearch,
): Promise<ResearchBusinessRecord> {
  commit('SET_RESEARCH_DATA', {})
  // Only classes have lecturers. Where there should be some, `batch` will tell.
  const lecturers = await dispatch('getLecturesByActId', businessId).catch((): Lecturer[] => [])
  const businessIds = lecturers.map((lecturer) => lecturer.id).join(',')
  const wanted = { researchId: id, businessId, businessIds, ...ON_PHONE }
  const ask = () => answered(http.get<ResearchBusinessRecord>(res.rStatus, wanted))
  const recordsOf = ({ batch, researchRecord, researchRecords }: ResearchBusinessRecord) =>
    batch === 1 ? listOf(researchRecords) : [researchRecord]
  const record = await submitted.knownTo(
    ask,
    (found) => recordsOf(found).every((one) => one && isSubmitted(one)),
    nameOf({ researchId: id, businessId }),
  )
  const isBatch = record.batch === 1
  commit('SET_RESEARCH_DATA', {
    researchId: id,
    businessId,
    batch: isBatch ? 1 : 0,
    researchRecord: record.researchRecord ?? null,
    researchRecords: isBatch ? (record.researchRecords ?? []) : null,
  })
  return record
}

/** The member's record of a survey of the training classes. */
export const getTranResearchAction = (
  _: ResearchContext,
  researchId: Id,
): Promise<TranResearchStatus> =>
  submitted.knownTo(
    () => answered(http.get<TranResearchStatus>(tran.researchStatus, { researchId })),
    ({ status }) => Boolean(status),
    researchId,
  )

/** The questions, or the answers of a record. */
export function getResearchPaperAction(
  _: ResearchContext,
  { type, id, businessId }: { type: ResearchMode; id: Id; businessId: Id },
): Promise<ResearchPaper> {
  const [url, wanted] = {
    detail: [res.researchDetail, { researchId: id, businessId, ...ON_PHONE }] as const,
    answer: [res.detail, { id }] as const,
    tranDetail: [tran.researchDetail, { researchId: id }] as const,
    tranView: [tran.researchView, { id }] as const,
  }[type]
  return answered(http.get<ResearchPaper>(url, wanted)).then(existing).then(paperOf)
}
