import api from '@/api/activity'
import { type Fields, http } from '@/commons/network/http'
import { answered } from '../answered'
import { askAmongMany } from '../askAmongMany'
import { askList } from '../askList'
import { existing } from '../existing'
import { masked } from '../masked'
import { noteFinished } from '../own/finished'
import { FOR_GOOD, createOwnDeeds } from '../own/ownDeeds'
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
  researchStatus,
} from './researchTypes'

type ResearchContext = Context<ResearchState>

const { res, tran } = api
const ON_PHONE = { clientType: 1 }

/** Everybody scans its code at the end of a live session. */
function read<T>(url: string, wanted: Record<string, Id>): Promise<T> {
  const fields = Object.entries(wanted).map(([name, value]) => [name, String(value)])
  return answered(askAmongMany<T>(`${url}?${new URLSearchParams(fields)}`))
}

const detailAt = (id: Id) => res.simpleData + encodeURIComponent(id)

export const getResearchAction = (_: ResearchContext, id: Id): Promise<ResearchDetail> =>
  answered(askAmongMany<ResearchDetail>(detailAt(id))).then(existing)

/** The same when it begins for all who wait for it: no answer from before will do. */
export const getStartingResearch = (_: ResearchContext, id: Id): Promise<ResearchDetail> =>
  answered(http.get<ResearchDetail>(detailAt(id), {}, CROWD_LIMIT)).then(existing)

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
): Promise<ResearchRecord> => answered(askAmongMany(res.researchActivityAccess, wanted))

export const getResearchListAction = (_: ResearchContext, url: string): Promise<unknown> =>
  answered(http.get(url))

const submissions = {
  submit: res.submit,
  batchSubmit: res.batchSubmit,
  researchSubmit: tran.researchSubmit,
}
export type SubmissionKind = keyof typeof submissions

/** By the ids of the questionnaire and what it belongs to: none is filled in twice. */
const submitted = createOwnDeeds<ResearchRecord>('questionnaire', FOR_GOOD)

/** The member's records of one: a single one, or one for each lecturer. */
function upToDate<T extends ResearchRecord | null>(about: Id, records: T[]): T[] {
  const told = { status: Number(records.length > 0 && records.every(isSubmitted)) }
  const { status, id } = submitted.laid<ResearchRecord>(about, told)
  if (status === told.status) return records
  return records.map((record) => ({ ...record, id: record?.id ?? id, status }) as T)
}

export async function submitDataResearchAction(
  context: ResearchContext,
  { api: kind, data }: { api: SubmissionKind; data: Fields },
): Promise<ResearchRecord> {
  const record = await masked(context, () =>
    answered(http.post<ResearchRecord>(submissions[kind], data)),
  )
  const business = kind === 'researchSubmit' ? 'survey' : data.businessId
  submitted.note(`${data.researchId} ${business}`, { id: record.id ?? null, status: 1 })
  noteFinished(data.researchId as Id)
  return record
}

/**
 * The member's record of a questionnaire that stands by itself. It begins when the member first opens
 * the questionnaire, which links to its questions would skip.
 */
export async function getResearchRecordAction(
  { dispatch }: ResearchContext,
  researchId: Id,
): Promise<ResearchUserRecord> {
  const wanted = { researchId, ...ON_PHONE }
  const record = await read<ResearchUserRecord>(res.researchStatus, wanted)
  if (record.id) return upToDate(`${researchId} 0`, [record])[0]!
  const access = await dispatch('getResearchStatusAction', { researchQuestionaryId: researchId })
  if (!access.id) return record
  // An answer to an earlier question knows nothing of the access.
  const begun = await answered(http.get<ResearchUserRecord>(res.researchStatus, wanted))
  if (begun.id) return begun
  // Its record is known some seconds later, if the member may have one. Whether it is open, its questions tell.
  const researchQuestionary = { status: researchStatus.running }
  const isAwaited = !isSubmitted(access)
  return { ...access, researchQuestionaryId: researchId, researchQuestionary, isAwaited }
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
  const found = await answered(http.get<ResearchBusinessRecord>(res.rStatus, wanted))
  const isBatch = found.batch === 1
  const about = `${id} ${businessId}`
  const record: ResearchBusinessRecord = isBatch
    ? { ...found, researchRecords: upToDate(about, listOf(found.researchRecords)) }
    : { ...found, researchRecord: upToDate(about, [found.researchRecord ?? null])[0]! }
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
export async function getTranResearchAction(
  _: ResearchContext,
  researchId: Id,
): Promise<TranResearchStatus> {
  const survey = await answered(http.get<TranResearchStatus>(tran.researchStatus, { researchId }))
  return submitted.laid(`${researchId} survey`, { ...survey, status: Number(survey.status) })
}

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
  return read<ResearchPaper>(url, wanted).then(existing).then(paperOf)
}
