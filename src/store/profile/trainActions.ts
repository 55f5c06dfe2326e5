/*
 * Sends the requests of somebody who leads training classes: trainees, groups, leave, nominations
 * and sign-ins. Most actions are a single call that returns the reply and leaves the store alone.
 * The two list actions also write to the store: they note which request is current, wait for the
 * reply, then replace or extend the known rows if the reply is still wanted. Replies with a nested
 * member pass through `bringMembers` on their way to the caller.
 */
import { classAdminAPI } from '@/api/profile/train'
import { addressOf } from '../addressOf'
import { type Fields, http } from '@/commons/network/http'
import { latest, stillLatest } from '../latest'
import { type Id, type Listed, type Page, listOf } from '../records'
import type { Context } from '../types'
import type { HeadTeacherClassItem, LeaveRequestItem } from './train'
import type {
  LedClass,
  ClassSignItem,
  ClassStudentRecord,
  NominatingDepartment,
  Nominee,
  SignCount,
  SignDetailItem,
  StudentGroup,
} from './trainTypes'
import { bringMembers } from '../train/bringMembers'

/**
 * A function rather than a constant, so the addresses are looked up at each request and not once
 * when the module loads.
 */
const api = () => classAdminAPI().train

interface WithId {
  id: Id
}
type Rows<T> = Promise<Page<T>>

/** Page 1 begins the list anew, others follow what is there. */
const grown = <T>(known: T[], page: unknown, reply: Listed<T>): T[] =>
  Number(page) === 1 ? listOf(reply) : [...known, ...listOf(reply)]

/** Whether the list still stands as it was when the page was asked for. */
const asked = (list: string, { page }: Fields) =>
  Number(page) === 1 ? latest(list) : stillLatest(list)

export async function getProfileTrainList(
  { commit, rootState }: Context,
  params: Fields,
): Rows<HeadTeacherClassItem> {
  // Has to be taken before the request goes out. Taken after the wait, it could no longer tell
  // that a newer request for page 1 had begun the list anew.
  const isWanted = asked('classes to lead', params)
  const reply = await http.get<Page<HeadTeacherClassItem>>(api().trainList, params)
  // Read after the wait, so that a further page is appended to the rows as they are now and not to
  // those from before the request.
  const known = rootState.profile.train.trainList
  // With 20 rows known and 10 in the reply, page 2 commits 30 rows and page 1 commits 10. The page
  // may be the text "1", as `Number` converts it; a missing page becomes NaN and counts as a
  // further one. Rows that occur twice are not merged.
  if (isWanted()) commit('SET_PROFILE_TRAIN_LIST', grown(known, params.page, reply))
  // The caller gets the reply even where it came too late for the store.
  return reply
}

export async function getProfileLeavelist(
  { commit, rootState }: Context,
  params: Fields,
): Rows<LeaveRequestItem> {
  // The key differs from that of the classes, so paging through one list does not outdate the
  // other.
  const isWanted = asked('requests for leave', params)
  const reply = await http.get<Page<LeaveRequestItem>>(api().leaveList, params)
  const known = rootState.profile.train.leaveList
  if (isWanted()) commit('SET_TRAIN_LEAVE_LIST', grown(known, params.page, reply))
  return reply
}

/**
 * `bringMembers` is given the pending request itself, not an awaited page, so a failure reaches it
 * as a rejected promise.
 */
export const getProfileTrainEnlists = (_: Context, params: Fields): Rows<ClassStudentRecord> =>
  bringMembers(http.get(api().enlists, params))

/** `ids` joined by commas; 2 passes, 3 refuses. */
export const putTrainAudit = (_: Context, body: Fields): Promise<unknown> =>
  http.put(api().audit, body)

export const getPosition = (_: Context, params: Fields): Promise<unknown> =>
  http.get(api().getPosition, params)

export const getProfileGroupList = (_: Context, params: Fields): Promise<Listed<StudentGroup>> =>
  http.get(api().group, params)

export const getProfileGroupStudent = (_: Context, params: Fields): Rows<ClassStudentRecord> =>
  bringMembers(http.get(api().groupStudent, params))

export const addProfileStudent = (_: Context, body: Fields): Promise<unknown> =>
  http.post(api().addStudent, body)

/**
 * The id goes into the address and, with the rest of the record, into the body. The body is a
 * shallow copy of what the caller passed.
 */
export const delProfileStudent = (_: Context, body: WithId): Promise<unknown> =>
  http.put(addressOf(api().delStudent, body.id), { ...body })

export const addProfileGroup = (_: Context, body: Fields): Promise<unknown> =>
  http.post(api().editGroup, body)

/**
 * Renames by way of a `/name` path below the address that adding and deleting use; the id follows
 * after it.
 */
export const editProfileGroup = (_: Context, body: WithId & { name: string }): Promise<unknown> =>
  http.put(addressOf(`${api().editGroup}/name`, body.id), { ...body })

export const delProfileGroup = (_: Context, { id }: WithId): Promise<unknown> =>
  http.delete(addressOf(api().editGroup, id))

export const setProfileLeaveState = (_: Context, body: Fields & WithId): Promise<unknown> =>
  http.put(addressOf(api().leaveUpdate, body.id), body)

export const getProfileStudentList = (_: Context, params: Fields): Rows<ClassStudentRecord> =>
  bringMembers(http.get(api().student, params))

export const getProfileReportList = (_: Context, params: Fields): Rows<NominatingDepartment> =>
  http.get(api().report, params)

export const getProfileReportInfo = (_: Context, params: Fields): Promise<Listed<Nominee>> =>
  bringMembers(http.get(api().reportList, params))

/**
 * Deleting shares its address with adding and differs by method and id, whereas editing goes to
 * `signs`.
 */
export const delProfileSign = (_: Context, { id }: WithId): Promise<unknown> =>
  http.delete(addressOf(api().addSign, id))

export const addProfileSign = (_: Context, body: Fields): Promise<unknown> =>
  http.post(api().addSign, body)

export const editProfileSign = (_: Context, body: Fields & WithId): Promise<unknown> =>
  http.put(addressOf(api().signs, body.id), body)

/**
 * The payload is the bare class id, not an object with an `id` field as in the actions that
 * delete.
 */
export const getProfileSignsReport = (_: Context, classId: Id): Promise<LedClass> =>
  http.get(addressOf(api().signsReport, classId))

export const getProfileSignList = (_: Context, params: Fields): Rows<ClassSignItem> =>
  http.get(api().newSigns, params)

export const getProfileSignCount = (_: Context, params: Fields): Promise<Listed<SignCount>> =>
  http.get(api().signCountBatchIds, params)

export const getProfileSignDetail = (_: Context, params: Fields): Promise<Listed<SignDetailItem>> =>
  http.get(api().signDetail, params)

export const getProfileSignDetailCount = (_: Context, params: Fields): Promise<SignCount | null> =>
  http.get(api().signCountIds, params)

export const setProfileSignStatus = (_: Context, body: Fields): Promise<unknown> =>
  http.put(api().batch, body)

export const setProfileReportStatus = (_: Context, body: Fields): Promise<unknown> =>
  http.put(api().reportStatusUpdate, body)

/**
 * A GET in spite of its name: it reads one sign-in and sends no changes. Saving them is up to
 * `editProfileSign`.
 */
export const signUpdate = (_: Context, { id }: WithId): Promise<ClassSignItem> =>
  http.get(addressOf(api().signUpdate, id))
