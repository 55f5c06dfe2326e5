/*
 * Asks the back end for approvals, their steps and what they are to publish, and sends the
 * member's decisions. Most actions hand their answer to the caller and leave the store alone; only
 * the last two commit, to the list that `rootState.profile` holds. Rows carry just a `businessId`,
 * so `nameApprovals` dispatches `getPublished`, which sorts the ids into courses and classes, asks
 * for both at once and returns the finds in the order of the rows. The state has one field, by
 * which a new request for the list breaks off the one before.
 */
import { approvalAPI } from '@/api/profile/approval'
import { askList } from '../askList'
import { at } from '@/api/at'
import { jobsAPI } from '@/api/profile/jobs'
import { recordsAPI } from '@/api/profile/records'
import { addressOf } from '../addressOf'
import type { Time } from '@/commons/format/time'
import { type Fields, http } from '@/commons/network/http'
import { existing } from '../existing'
import { listInParts } from '../inParts'
import { approvalTypeOf } from './approval'
import { type Id, type Listed, type Page, listOf, sameId } from '../records'
import type { Context } from '../types'

/** 0 rejected, 1 agreed, 2 revoked, 3 waits, 4 under way. */
export type ApprovalStatus = 0 | 1 | 2 | 3 | 4

export interface ApprovalRow {
  id: Id
  /** Of the course or class, and behind an underscore 1 for a course, 2 for a class. */
  businessId: string
  /**
   * Set by `nameApprovals` from the second half of `businessId`: '12_2' gives '2'.
   */
  approvalType?: string
  /** The name of what is to be published. */
  approvalContent?: string
  organizationName?: string
  originator?: string
  startTime?: Time
  createTime?: Time
  status?: ApprovalStatus
}

export interface Decision {
  userName?: string
  confirmResult?: ApprovalStatus
  /**
   * Null or missing as long as nobody has decided.
   */
  confirmTime?: number | null
  organizationName?: string
  comment?: string | null
}

export interface ApprovalStep {
  name?: string
  /** 0 any one approver decides, 1 every approver signs. */
  type?: number
  nodeOrganizationName?: string
  candidateList?: Listed<Id | { id: Id }>
  candidateListNames?: string
  /** Once the step has been reached. */
  taskId?: Id | null
  userCurrent?: Listed<Decision>
}

export interface ApprovalDetail {
  status: ApprovalStatus
  startUser?: string
  startTime?: number | null
  startUserDepartmentName?: string
  nodes?: Listed<ApprovalStep>
  taskListLength?: number
}

export interface Approver {
  id: Id
  fullName?: string
  memberDetail?: { headPortraitPath?: string | null } | null
  headPortrait?: string | null
  organization?: { companyName?: string } | null
}

/** What is to be published, as its own list describes it. */
export interface Published {
  id: Id
  name?: string
  /**
   * Stands in for `name` where that is empty; `getPublished` puts either into `name`.
   */
  className?: string
  organization?: { name?: string } | null
}

/**
 * A text, since it is compared with what `split` leaves of a `businessId`.
 */
const CLASS = '2'

interface ApprovalState {
  previousRequest: (() => void) | undefined
}

/** Only the latest request for the list can answer. */
export function getUserApprovalList(
  { state }: Context<ApprovalState>,
  query: Fields,
): Promise<Page<ApprovalRow>> {
  // Must come before the new controller is stored, or the request would abort itself and the older
  // one would run on.
  state.previousRequest?.()
  const own = new AbortController()
  state.previousRequest = () => own.abort()
  return http.get(approvalAPI().approval.list, query, {
    carrier(url, { signal, ...request }) {
      // `fetch` takes only the own signal here, so an abort that comes from `http` has to be
      // passed on to it.
      signal.addEventListener('abort', () => own.abort())
      return fetch(url, { ...request, signal: own.signal })
    },
  })
}

export async function getApprovalDesc(_: Context, id: Id): Promise<ApprovalDetail> {
  const address = addressOf(approvalAPI().approval.desc, id)
  const desc = existing(await http.get<ApprovalDetail>(address))
  // Steps and their decisions come out as arrays that a screen can go through at once;
  // `candidateList` stays as it was sent.
  const nodes = listOf(desc.nodes).map((step) => ({
    ...step,
    userCurrent: listOf(step.userCurrent),
  }))
  return { ...desc, nodes }
}

export const getApprovalCourseDesc = (_: Context, ids: string): Promise<Published[]> =>
  askList(recordsAPI().myCollecCourseDetails, { ids })

/**
 * `ids` is one text joined by commas. It is taken apart so that a long list can be asked for in
 * several requests.
 */
export const getApprovalCourseList = (_: Context, ids: string): Promise<Published[]> =>
  listInParts(ids.split(','), (some) => askList(jobsAPI().jobs.courseProgressList, { ids: some }))

export const getApprovalClassList = (_: Context, ids: string): Promise<Published[]> =>
  listInParts(ids.split(','), (some) =>
    askList(at('training/student/class-info/front/find-by-ids'), { ids: some }),
  )

/** What is to be published, by its id and type. Ids of classes mean nothing among courses. */
export async function getPublished(
  { dispatch }: Context,
  businessIds: (string | undefined)[],
): Promise<(Published | undefined)[]> {
  // '12_2' becomes '12' and '2'. A missing id becomes an empty text, which `idsOf` leaves out of
  // the question.
  const wanted = businessIds.map((businessId) => String(businessId ?? '').split('_'))
  // Whatever isn't marked '2' counts as a course, also an id without an underscore.
  const idsOf = (isClass: boolean) =>
    wanted
      .filter(([id, type]) => id && (type === CLASS) === isClass)
      .map(([id]) => id)
      .join(',')
  const [courseIds, classIds] = [idsOf(false), idsOf(true)]
  // Without ids of a kind no request is made for it. If either request fails, the whole call
  // rejects.
  const [courses, classes] = await Promise.all([
    courseIds ? dispatch('getApprovalCourseList', courseIds) : [],
    classIds ? dispatch('getApprovalClassList', classIds) : [],
  ])
  // One entry for each id asked, in the same order, and undefined where nothing was found:
  // `nameApprovals` matches rows by place. The type decides which list is searched, as a course
  // and a class may have the same id.
  return wanted.map(([id, type]) => {
    const found = listOf(type === CLASS ? classes : courses).find((one) => sameId(one.id, id))
    return found && { ...found, name: found.name || found.className || '' }
  })
}

/** Approvals with the names of what they are about. */
export async function nameApprovals(
  { dispatch }: Context,
  rows: ApprovalRow[],
): Promise<ApprovalRow[]> {
  const published = await dispatch(
    'getPublished',
    rows.map(({ businessId }) => businessId),
  )
  return rows.map((row, place) => {
    const found = published[place]
    // A row for which nothing was found keeps the names it had. A find without an organisation
    // sets that name to empty.
    return {
      ...row,
      approvalType: approvalTypeOf(row),
      ...(found && {
        approvalContent: found.name ?? '',
        organizationName: found.organization?.name ?? '',
      }),
    }
  })
}

/**
 * `id` is the approval's, `taskId` that of the step being decided. The status sent is 1 for yes
 * and 0 for no, as in `ApprovalStatus`.
 */
export const approvalOperate = (
  _: Context,
  { id, taskId, isAgreed, comment }: { id: Id; taskId: Id; isAgreed: boolean; comment: string },
): Promise<unknown> =>
  http.tell(approvalAPI().approval.operate, {
    id,
    taskId,
    status: isAgreed ? 1 : 0,
    comment,
  })

/** Takes back what the member has put forward. */
export const approvalRevoke = (_: Context, id: Id): Promise<unknown> =>
  http.tell(approvalAPI().approval.revoke, { id })

export const getApprovalMembers = (_: Context, form: Fields): Promise<Approver[]> =>
  http.ask(approvalAPI().approval.members, form)

/** Whether a step still waits for this member. */
export const ifExistTask = (_: Context, taskId: Id): Promise<boolean> =>
  http.get(approvalAPI().approval.ifExistTask, { taskId })

export const getUserWorkFlowCount = (_: Context, id: Id): Promise<unknown> =>
  http.get(addressOf(approvalAPI().approval.userWorkFlowCount, id))

export const setApprovalsListIndex = async ({ commit }: Context, index: number): Promise<void> =>
  commit('SET_MY_APPROVAL_LIST_INDEX', index)

/** Type 1 gives a row of the list another status, type 2 takes it out. */
export async function udpateApprovalsListStatus(
  { commit, rootState }: Context,
  { type, index, status }: { type: number; index: number; status?: ApprovalStatus },
): Promise<void> {
  // `index` is a place in the list as it stands now, so after a row was taken out, those behind it
  // have moved up by one.
  const { approvalsList: list } = rootState.profile
  // `with` throws for a place outside the list, hence the check of the row. It returns a copy, so
  // the array in the state isn't changed outside a mutation.
  if (type === 1 && status !== undefined && list[index])
    commit('SET_MY_APPROVAL_LIST', list.with(index, { ...list[index], status }))
  // Also a copy; an index past the end takes nothing out.
  if (type === 2) commit('SET_MY_APPROVAL_LIST', list.toSpliced(index, 1))
}
