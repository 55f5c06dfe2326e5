/*
 * Fetches and changes what the member studied, registered for, earned or collected. Most actions
 * are single requests whose reply goes straight to the caller; `setCollectionSelect` and
 * `getMyCollection` are the ones that commit. `getMyCollection` takes the longest path: it loads a
 * page of favourites, asks for the details of the collected objects, merges both and, unless it
 * serves a search, commits the page to the list of its kind in recordState.
 */
import { recordsAPI } from '@/api/profile/records'
import { askList } from '../askList'
import { type Fields, http } from '@/commons/network/http'
import { addressOf } from '../addressOf'
import { type Id, type Page, listOf, sameId } from '../records'
import type { Context } from '../types'
import { listInParts } from '../inParts'
import { serverTime } from '../serverTime'
import type {
  Certificate,
  CertificateData,
  CertificateTemplate,
  Collected,
  CollectedType,
  ExternalRecord,
  OwnClass,
  OwnExam,
  OwnKnowledge,
  OwnLive,
  OwnResearch,
  StudiedCourse,
  StudyRecord,
  StudyTotals,
} from './recordTypes'

export const getProfileCourseList = (_: Context, query: Fields): Promise<Page<StudyRecord>> =>
  http.get(recordsAPI().course.list, query)

export const giveUpCourse = (_: Context, id: Id): Promise<unknown> =>
  http.put(addressOf(recordsAPI().course.giveupStudyUrl, id), {})

export const getProfileSubjectList = (_: Context, query: Fields): Promise<Page<StudyRecord>> =>
  http.get(recordsAPI().subject, query)

/**
 * The two numbers have the same names as those in `progress` of a `StudyRecord`.
 */
export interface StudyNumber {
  id: Id
  finishNum: number
  allNumber: number
}

/** How many items of these subjects the member has finished. */
export const getSubjectStudyNumber = (_: Context, ids: string): Promise<StudyNumber[]> =>
  askList(recordsAPI().studyNumber, { ids })

/** The external activities that the member takes part in. */
export const getMemberList = (_: Context, query: Fields): Promise<Page<ExternalRecord>> =>
  http.get(recordsAPI().memberList, query)

export const getProfileKnowledge = (_: Context, query: Fields): Promise<Page<OwnKnowledge>> =>
  http.get(recordsAPI().knowledge, query)

export const delProfileKnowledge = (_: Context, id: Id): Promise<unknown> =>
  http.put(addressOf(recordsAPI().myKnowledgeDel, id), {})

export const cancelSingUp = (_: Context, form: Fields): Promise<unknown> =>
  http.post(recordsAPI().myExam.cancelSign, form)

/** The member's exams; the address holds the whole question. */
export const getDataList = (_: Context, address: string): Promise<Page<OwnExam>> =>
  http.get<Page<OwnExam>>(address)

export const getResearchList = (_: Context, query: Fields): Promise<Page<OwnResearch>> =>
  http.get(recordsAPI().research, query)

/** The live sessions that the member watches. */
export const getGenseeDetail = (_: Context, query: Fields): Promise<Page<OwnLive>> =>
  http.get(recordsAPI().gensee, query)

/** Those that the member gives. */
export const getGenseeRecordList = (_: Context, query: Fields): Promise<Page<OwnLive>> =>
  http.get(recordsAPI().genseeRecord, query)

/**
 * The whole object is sent as the body, so further fields that a caller leaves on `live` reach the
 * back end too.
 */
export const genseeCancel = (_: Context, live: { id: Id }): Promise<unknown> =>
  http.put(addressOf(recordsAPI().genseeCancel, live.id), { ...live })

export const genseeRelease = (_: Context, live: { id: Id }): Promise<unknown> =>
  http.put(addressOf(recordsAPI().genseeRelease, live.id), { ...live })

export const getMyClass = (_: Context, query: Fields): Promise<Page<OwnClass>> =>
  http.get(recordsAPI().myClass, query)

interface Sought {
  name: string
  status: string
  arriveDateOrderBy: string
}

/**
 * Uses the address of `getMyClass`, but sends just these three fields; anything else in the
 * argument, such as a page, is dropped.
 */
export const getProfileMyClassDatas = (
  _: Context,
  { name, status, arriveDateOrderBy }: Sought,
): Promise<Page<OwnClass>> => http.get(recordsAPI().myClass, { name, status, arriveDateOrderBy })

/**
 * The caller brings the address, and `url` itself is kept out of the query.
 */
export const getCertlist = (
  _: Context,
  { url, page, pageSize }: { url: string; page: number; pageSize: number },
): Promise<Page<Certificate>> => http.get(url, { page, pageSize })

/**
 * The id is appended to the address as it stands, so it is encoded: a slash in it would otherwise
 * begin a new path segment.
 */
export const getCertTempById = (_: Context, id: Id): Promise<CertificateTemplate> =>
  http.get(recordsAPI().findCertTempById + encodeURIComponent(id))

/**
 * Several ids travel as one encoded string: `1,2` is appended as `1%2C2`.
 */
export const getCertName = (_: Context, ids: string): Promise<CertificateTemplate[]> =>
  askList(recordsAPI().getCerts + encodeURIComponent(ids))

export const getclassCertificate = (_: Context, id: Id): Promise<CertificateData> =>
  http.get(addressOf(recordsAPI().classcertDeatil, id))

/**
 * Here the id goes into the query, whereas the certificates of classes and subjects carry it in
 * the address.
 */
export const getexamCertificate = (_: Context, id: Id): Promise<CertificateData> =>
  http.get(recordsAPI().myCertificateDetail, { id })

export const getMyCertificate = getexamCertificate

export const getsubjectCertificate = (_: Context, id: Id): Promise<CertificateData> =>
  http.get(addressOf(recordsAPI().subjectDetail, id))

/**
 * Courses share the function of subjects, so a change to that one affects both.
 */
export const getcoursCertificate = getsubjectCertificate

export const getLearnTimeBeforeAjax = (_: Context): Promise<unknown> =>
  http.get(recordsAPI().getLearnBefore)

/**
 * `registerTimeOrder` comes after the spread and therefore overrides one that the caller passes.
 */
export const getLearnCourseBeforeAjax = (_: Context, query: Fields): Promise<Page<StudiedCourse>> =>
  http.get(recordsAPI().getLearnCourseBefore, { ...query, registerTimeOrder: 'desc' })

/** A period counts with both its ends only. */
function within({ startTime, endTime, ...query }: Fields): Fields {
  // `{ startTime: 5, page: 1 }` becomes `{ page: 1 }`, as the end is missing. A time of 0 or an
  // empty string counts as missing too.
  return startTime && endTime ? { ...query, startTime, endTime } : query
}

export const getLearnCourseAjax = (_: Context, query: Fields): Promise<Page<StudiedCourse>> =>
  http.get(recordsAPI().getLearnCourseDatas, within(query))

export const getLearnCourseAjaxTimeSelect = (
  _: Context,
  query: Fields,
): Promise<Page<StudiedCourse>> => http.get(recordsAPI().getLearnCourseSelectTime, within(query))

/** The back end's clock, in milliseconds. */
export async function getServiceTime(_: Context): Promise<number | undefined> {
  return serverTime(await http.get(recordsAPI().getServiceTime))
}

export const profileGetLearnTimeAll = (
  _: Context,
  { startTime, endTime }: { startTime: number; endTime: number },
): Promise<StudyTotals> => http.get(recordsAPI().getLearnTimeAll, { startTime, endTime })

export const setCollectionSelect = async ({ commit }: Context, tab: string): Promise<void> =>
  commit('SET_COLLECTION_SELECT', tab)

interface CollectionRequest {
  page: number
  pageSize: number
  businessType: CollectedType
  timeOrder?: string
  name?: string
  /** Leaves the lists of the store alone: for a search, and for screens that fill them by themselves. */
  search?: boolean
}

/**
 * Keys of `recordsAPI()` by business type. Courses and subjects get their details from the same
 * address, though their lists in the store are separate. A new `CollectedType` needs an entry here
 * and in `MUTATIONS`.
 */
const DETAILS = {
  1: 'myCollecCourseDetails',
  2: 'myCollecCourseDetails',
  5: 'myCollecGenseeDetailsIds',
  7: 'myCollecKnowDetails',
} as const

const MUTATIONS = {
  1: 'SET_COLLECTION_COURSE_DETAILS',
  2: 'SET_COLLECTION_SUBJECT_DETAILS',
  5: 'SET_COLLECTION_GENSEE_DETAILS',
  7: 'SET_COLLECTION_KNOWLEDGE_DETAILS',
} as const

/** Favourites of one kind, each with what its object says of itself. */
export async function getMyCollection(
  { commit }: Context,
  { page, pageSize, businessType, timeOrder = 'desc', name, search }: CollectionRequest,
): Promise<Page<Collected>> {
  // An empty name is left out of the query altogether.
  const query = { page, pageSize, businessType, timeOrder, ...(name && { name }) }
  const reply = await http.get<Page<Collected>>(recordsAPI().myCollection, query)
  const rows = listOf(reply)
  // Details are asked for by the id of the collected object, not by that of the favourite.
  const ids = rows.map(({ businessId }) => businessId)
  const address = recordsAPI()[DETAILS[businessType]]
  const details = await listInParts(ids, (part) => askList<Collected>(address, { ids: part }))
  const items = rows.map((row) => {
    const found = details.find(({ id }) => sameId(id, row.businessId))
    // Details win over the row, so `id` becomes that of the collected object; only `createTime` is
    // restored. A row `{ id: 9, businessId: 4, createTime: 100 }` with details `{ id: 4,
    // createTime: 50 }` gives id 4 and time 100. A row without details stays as it is, which keeps
    // the number of items equal to that of the rows.
    return found ? { ...row, ...found, createTime: row.createTime } : row
  })
  // Other fields of the reply are kept; only its items are replaced.
  const datas = { ...reply, items }
  // An empty first page counts as well, or the last favourite would stay for ever.
  if (!search) commit(MUTATIONS[businessType], { page, datas })
  // Searches get their result only this way, since nothing is committed for them.
  return datas
}
