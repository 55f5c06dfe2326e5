/*
 * Asks the server for what the pages of a class show, and sends enrolments, leave and the marks of
 * read notices. Many functions just pass a query on; helpers split long lists of ids, collect
 * pages and fill in missing persons. The rest bridge the time in which the server lags behind the
 * member: a successful enrolment is noted in places, and the two gate checks and getReportDataFn
 * lay that note over what they read. Sign-ins and reports are treated likewise with the records
 * from signIns. None of the functions reads the store context it is given.
 */
import api from '@/api/class'
import { allPages } from '../allPages'
import { askList } from '../askList'
import { existing, ifAny } from '../existing'
import loginAPI from '@/api/login'
import { classAdminAPI } from '@/api/profile/train'
import { jobAPI } from '@/api/subject'
import { sysAPI } from '@/api/sys'
import { addressOf } from '../addressOf'
import { type Fields, http } from '@/commons/network/http'
import { type Id, type Page, pageOfRows } from '../records'
import type {
  ClassActivityItem,
  ClassFront,
  ClassGroup,
  ClassNoticeRecord,
  ClassPhoto,
  ClassRecord,
  ClassSign,
  ClassSignDetail,
  ClassStudent,
  ClassTodoItem,
  Classmate,
  RankedClassmate,
  ReportData,
} from './types'
import { listInParts } from '../inParts'
import { createOwnDeeds } from '../own/ownDeeds'
import { ownReports, ownSigns, signIns } from './signIns'
import { bringMembers } from './bringMembers'

type Topic = { id: Id; name: string; group?: number }
type ActivityOf = { id: Id; uid: Id | undefined }

/**
 * Ids are put into paths and query strings by hand, so a slash or an ampersand in one must not end
 * its part of the address: 'a/b' becomes 'a%2Fb'.
 */
const part = (id: Id) => encodeURIComponent(id)

/** By class: a second enrolment would push the first one back. */
const places = createOwnDeeds<Pick<ClassStudent, 'status'>>('place')
/**
 * The status noted for an enrolment whose reply names none.
 */
const WAITS = 1

interface Placed {
  classStudent?: ClassStudent | null | undefined
}

/**
 * Lays the noted enrolment over the place in the answer and leaves the other fields as they came.
 * The place may be null or missing, but the answer itself has to be an object.
 */
async function withOwnPlace<T extends Placed>(classId: Id, asked: Promise<T>): Promise<T> {
  const answer = await asked
  return { ...answer, classStudent: places.laid(classId, answer.classStudent) }
}

// Entry and roles.

/** The member's own place in the class. */
export const student_plusCheck = (_: unknown, { classId }: { classId: Id }): Promise<Placed> =>
  withOwnPlace(classId, http.get<Placed>(api.student_plus_check + part(classId)))

/** Ids of the members who head the class. */
export const teacherCheck = (_: unknown, { key }: { key: { id: Id } }): Promise<Id[]> =>
  askList(api.isBanzhuren + part(key.id))

/** Ids of the members who teach in it. */
export const lecturerCheck = (_: unknown, { key }: { key: { id: Id } }): Promise<Id[]> =>
  askList(api.teachList + part(key.id))

/**
 * before_goto_class decides by this place whether to open the class or the enrolment, so it needs
 * the noted enrolment as much as student_plusCheck does.
 */
export const frontCheck = (
  _: unknown,
  { classId }: { classId: Id },
): Promise<ClassFront & Placed> =>
  withOwnPlace(classId, http.get<ClassFront & Placed>(api.frontCheck + part(classId)))

// Enrolment and the class's own page.

export const classSignupBasicAction = async (_: unknown, id: Id): Promise<ClassRecord> =>
  existing(await http.get(api.basic + part(id)))

export const classDetailsInitAction = classSignupBasicAction

export const classSignupGetSignUpInfoAction = (_: unknown, id: Id): Promise<ClassFront> =>
  http.get<ClassFront>(api.getSignUpInfo + part(id))

/**
 * The ids are encoded one by one before they are grouped, because a group goes into the address as
 * it is.
 */
export const classSignupGetTopicsAction = (_: unknown, ids: Id[]): Promise<Topic[]> =>
  listInParts(ids.map(part), (some) => askList(`${sysAPI().topicIds}?ids=${some}`))

/** Without `time` all activities, otherwise those of that day. */
export const classSignupBusinessListAction = (
  _: unknown,
  { id, uid, time }: ActivityOf & { time?: number },
): Promise<ClassActivityItem[]> =>
  askList(api.businessList, { classId: id, memberId: uid, ...(time && { time }) })

/**
 * Asks the same address as classSignupBusinessListAction, but the caller names the fields itself.
 */
export const getBusinessList = (_: unknown, query: Fields): Promise<ClassActivityItem[]> =>
  askList(api.businessList, query)

export async function classSignupPostDataAction(
  _: unknown,
  form: Fields & { classId: Id },
): Promise<void> {
  // If this fails, the error goes to the caller and nothing is noted, so a refused enrolment
  // doesn't look like a place.
  const own = await http.post<Partial<ClassStudent> | null>(api.classStudent, form)
  // A reply of { id: 1, status: 2 } is noted as 2; an empty or null reply is noted as 1.
  places.note(form.classId, { status: own?.status ?? WAITS })
}

/** The member's own place in a class, if there is one; it may be a part of what the class says of reporting in. */
export async function getReportDataFn(
  _: unknown,
  query: Fields & { classId: Id },
): Promise<ReportData> {
  // A server that answers 404 because there is no place gives an empty object here, so that a
  // noted enrolment can still be found below.
  const own: Partial<ReportData> =
    (await ifAny(http.get<ReportData>(api.studentSignupStatus, query))) ?? {}
  // The answer comes in two shapes: with the place under classStudent, or as the place itself,
  // known by its status. { id: 1, status: 2 } is the second; an empty object is neither and leaves
  // the word to the notes.
  const told = own.status === undefined ? undefined : (own as ClassStudent)
  // The enrolment goes on first and the report on top of it, since the report is laid over the
  // place that results.
  const place = places.laid(query.classId, own.classStudent ?? told)
  const classStudent = ownReports.laid(query.classId, place)
  // A bare place is returned under classStudent alone; its own fields don't appear beside it as if
  // they were report data.
  return own.classStudent ? { ...own, classStudent } : { classStudent }
}

/**
 * Takes the place out of getReportDataFn, so the notes of enrolment and report count here too. It
 * is undefined if neither the server nor a note knows one.
 */
export const signStatus = async (
  _: unknown,
  { classId, value }: { classId: Id; value: { currentUser?: { id?: Id } | null } },
): Promise<ClassStudent | undefined> =>
  (await getReportDataFn(_, { classId, memberId: value.currentUser?.id })).classStudent

export const activityForecast = (
  _: unknown,
  { id, uid }: ActivityOf,
): Promise<ClassActivityItem[]> => askList(api.activityForecast, { classId: id, memberId: uid })

/** By kind of activity: whether something of it waits for the member. */
export const getRedPointHintAction = (
  _: unknown,
  classId: Id,
): Promise<Record<number, unknown> | null> => http.get(api.redPointHint, { classId })

/** 8: there are notices that the member hasn't read. */
export const activityNoticeHintAction = (
  _: unknown,
  classId: Id,
): Promise<Record<number, unknown> | null> => http.get(api.activityNoticeHint, { classId })

/** All of them: only what was shown counts as read. */
export const getNoticeAction = (_: unknown, classId: Id): Promise<ClassNoticeRecord[]> =>
  allPages<ClassNoticeRecord>((wanted) => http.get(api.classNotice, { classId, ...wanted }), {
    pageSize: 30,
  })

export const afterReadAction = (_: unknown, form: Fields): Promise<unknown> =>
  http.post(api.batchNotice, form)

/**
 * Asks for the first ten and no further page.
 */
export const getClassTeacher = (_: unknown, classId: Id): Promise<Page<Classmate>> =>
  bringMembers(http.get(api.classTeacher, { classId, pageSize: 10, page: 1 }))

/** Whether the class is closed. */
export const getClassStatusFn = async (_: unknown, query: { id: Id }): Promise<boolean> => {
  // The id goes into the path and, with the rest of the query, is sent as a field as well.
  const { status } = await http.get<ClassRecord>(api.basic + part(query.id), { ...query })
  return status === 7
}

// Activities and tasks.

export const getExamList = (_: unknown, query: Fields): Promise<ClassActivityItem[]> =>
  askList(api.examList, query)

/**
 * Makes an action for one address. The ids come as one text with commas, are split and asked in
 * parts, and the answers come back as one list. The address is passed as a function, so it is read
 * when the action runs and not while this module loads.
 */
const byIds =
  <T>(url: () => string) =>
  (_: unknown, { ids }: { ids: string }): Promise<T[]> =>
    listInParts(ids.split(','), (some) => askList<T>(`${url()}?ids=${some}`))

export interface BriefExam {
  id: Id
  /** 5 in progress, 6 over, below 5 not yet started. */
  status?: number
  joinNumber?: number
  standardScore?: number
  /** 6: begun, and not handed in. */
  examRegist?: { status?: number } | null
}

export const getBasicExamByIds = byIds<BriefExam>(() => api.basicExamByIds)

export interface BriefResearch {
  id: Id
  joinNumber?: number
}

export const getBasicResearchByIds = byIds<BriefResearch>(() => api.basicResearchByIds)

/**
 * Everything but the id may be missing, so whoever shows a course needs something to put in its
 * place.
 */
export interface BriefCourse {
  id: Id
  name?: string
  cover?: string | null
  description?: string | null
  avgScore?: number | null
  visits?: number | null
}

/**
 * Despite its name it takes ids and resolves with the courses.
 */
export const getCourseIds = byIds<BriefCourse>(() => api.courseIds)

interface Span {
  id: Id
  startTime: number
  endTime: number
}

/**
 * The times are numbers and can stand in the address as they are; the id has to be encoded.
 */
export const getClassTimeByIdFn = (
  _: unknown,
  { id, startTime, endTime }: Span,
): Promise<Pick<ClassActivityItem, 'id' | 'startTime' | 'endTime'>[]> =>
  http.get(`${api.getClassTimeById}${part(id)}?startTime=${startTime}&endTime=${endTime}`)

export const getList = (_: unknown, query: Fields): Promise<ClassTodoItem[]> =>
  askList(jobAPI().jobLists, query)

/** How many have handed in each of the tasks. */
export const getNum = (_: unknown, { ids }: { ids: string }): Promise<{ id: Id; num: number }[]> =>
  listInParts(ids.split(','), (some) => askList(jobAPI().jobNum, { ids: some }))

export const getClassCourse = (_: unknown, query: Fields): Promise<ClassActivityItem[]> =>
  askList(api.classCourse, query)

export const getClassZaixian = (_: unknown, query: Fields): Promise<ClassActivityItem[]> =>
  askList(api.classZaixian, query)

/**
 * bringMembers keeps the row of someone without a record, so the ranks below don't move up.
 */
export const getClassRankList = (_: unknown, query: Fields): Promise<Page<RankedClassmate>> =>
  bringMembers(http.get(api.rankList, query))

export const getNotFinishNum = (_: unknown, id: Id): Promise<number> =>
  http.get(addressOf(api.classNotFinishNum, id))

/**
 * The id picks the address and also stays among the fields of the query.
 */
export const getMyTasks = (_: unknown, query: Fields & { id: Id }): Promise<Page<ClassTodoItem>> =>
  http.get(addressOf(api.classMyTasks, query.id), query)

export const getMySectionTasks = (
  _: unknown,
  query: Fields & { id: Id },
): Promise<Page<ClassTodoItem>> => http.get(addressOf(api.classMySectionTasks, query.id), query)

// People, photos and files.

export const getClassBook = (_: unknown, query: Fields): Promise<Page<Classmate>> =>
  bringMembers(http.get(api.classBook, query))

export const getClassBookGroup = (_: unknown, query: Fields): Promise<ClassGroup[]> =>
  askList(api.classBookGroup, query)

/**
 * The reply is typed as a bare list, not as a page; bringMembers takes either, as it finds the
 * rows through listOf.
 */
export const getClassBookUngroup = (_: unknown, query: Fields): Promise<Classmate[]> =>
  bringMembers(http.get(api.classBookUngroup, query))

export const getClassPhotoData = (_: unknown, query: Fields): Promise<Page<ClassPhoto>> =>
  http.get(api.classPhotos, query)

interface FileIds {
  translateId?: Id | null
  attachId?: Id | null
  attachmentId?: Id | null
}

export const getFileUrl = (_: unknown, file: FileIds): Promise<unknown> => {
  // The first id that is set wins, in this order. With || a null, a 0 or an empty text is passed
  // over: { translateId: null, attachId: 7 } gives 7.
  const id = file.translateId || file.attachId || file.attachmentId
  // All the ids go along as fields, not just the one chosen for the address.
  return http.get(addressOf(loginAPI.fileUrl, id ?? ''), { ...file })
}

// Sign-ins and leave.

const withOwn = async (asked: Promise<Page<ClassSign>>): Promise<Page<ClassSign>> =>
  pageOfRows(await asked, (sign) => ({
    ...sign,
    classSignDetail: ownSigns.laid(sign.id, sign.classSignDetail),
  }))

/**
 * One row is enough, yet the answer stays a page, so callers take its first row. It goes through
 * withOwn, so a sign-in the member has just made shows before the server tells of it.
 */
const firstOf = (url: string, classId: Id) =>
  withOwn(http.get(`${url}/?classId=${part(classId)}&pageSize=1&page=1`))

export const getProcessingSign = (_: unknown, classId: Id): Promise<Page<ClassSign>> =>
  firstOf(api.sign.processingSign, classId)

export const getSoonSign = (_: unknown, classId: Id): Promise<Page<ClassSign>> =>
  firstOf(api.sign.soonSign, classId)

export async function getSignState(
  _: unknown,
  query: Fields & { signDetailId: Id },
): Promise<ClassSignDetail> {
  // This is the id of the sign-in's detail, by which signIns keeps its records; ownSigns, used for
  // the lists, goes by the id of the sign-in itself.
  const id = query.signDetailId
  const asked = http.get<ClassSignDetail>(addressOf(api.sign.signState, id), query)
  // What was just scanned may not be known yet.
  const found = await (signIns.of(id) ? asked.catch(() => ({}) as ClassSignDetail) : asked)
  // A signTime from the server settles it, and the answer is used as it came. Otherwise the
  // member's own record is laid over it. A failed request comes this far only if there is such a
  // record; without one the failure has already gone to the caller.
  return existing(found.signTime ? found : signIns.laid(id, found))
}

/**
 * Rows get the member's own sign-ins laid over them here too, so this list agrees with
 * getProcessingSign and getSoonSign.
 */
export const getSignListFn = (_: unknown, query: Fields): Promise<Page<ClassSign>> =>
  withOwn(http.get(classAdminAPI().train.newSigns, query))

export const getSignLateTimeFn = (_: unknown, query: Fields & { id: Id }): Promise<unknown> =>
  http.get(classAdminAPI().train.signLaterTime + part(query.id), query)

/** One leave for several sign-ins. */
export const postAskLeaves = (_: unknown, form: Fields): Promise<unknown> =>
  http.post(api.sign.askLeaves, form)

export interface SignTab {
  name: string
  num: number
}

/**
 * The tabs must come in the order given below, since numbers are matched to them by position and
 * not by name.
 */
interface CountedTabs {
  id: Id
  /** 0: the class has no sign-ins. */
  isOpenSign?: number | string | null | undefined
  /** All, on time, late, on leave, not signed in. They get their numbers in place. */
  tabItems: SignTab[]
}

/** In the order of the tabs, the states that they count. */
const STATES = [0, 1, 2, 4, 3]

export const getSignCountDatas = async (
  _: unknown,
  { id, isOpenSign, tabItems }: CountedTabs,
): Promise<SignTab[]> => {
  const url = `${classAdminAPI().train.signCounts}?classId=${part(id)}`
  const counts = await http.get<Record<number, unknown> | null>(url)
  // Number turns null and an empty text into 0, so both are ruled out first, or an unknown setting
  // would count as off. undefined becomes NaN and needs no check; 0 and '0' are off.
  const isOff = isOpenSign !== null && isOpenSign !== '' && Number(isOpenSign) === 0
  // A count that is missing or no number becomes 0, as do all of them if the server sends null.
  const numbers = STATES.map((state) => (isOff ? 0 : Number(counts?.[state]) || 0))
  const [all, ...each] = numbers
  // Without a total from the server the states are added up: { 1: 5, 2: 1 } gives 0, 5, 1, 0, 0,
  // and the first becomes 6. A total that was sent, such as 9, stays even if the states add up to
  // less.
  numbers[0] = all || each.reduce((sum, one) => sum + one, 0)
  // Writes into the caller's own tabs, replacing the numbers they had; a tab beyond the fifth gets
  // 0.
  for (const [place, tab] of tabItems.entries()) tab.num = numbers[place] ?? 0
  return tabItems
}
