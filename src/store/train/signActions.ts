/*
 * Sends what a member has scanned in a class, and serves the nomination of people for its places.
 * Both scans go through `sendScanned`: the request runs under `masked`, what the server took is
 * noted in `signIns`, `ownSigns` or `ownReports`, and after that the caller's callback runs. Thus
 * a screen opened by the callback finds the note in place. The nomination calls have no such
 * callbacks: they hand back their promise, and a failure reaches whoever dispatched them.
 */
import api from '@/api/class'
import { addressOf } from '../addressOf'
import { answered } from '../answered'
import { existing } from '../existing'
import { toastFailure } from '@/commons/screen/feedback'
import { type Fields, http } from '@/commons/network/http'
import { texts } from '@/i18n'
import { inParts } from '../inParts'
import { masked } from '../masked'
import { type Id, type Listed, type Page, rowsOf } from '../records'
import type { Context } from '../types'
import type { ClassRecord, ClassSignDetail } from './types'
import { ownReports, ownSigns, signIns } from './signIns'
import { bringMembers } from './bringMembers'

/** Called with false and the answer, once what was scanned has been taken. */
type Taken<T> = (failed: false, answer: T) => void

interface ScannedSign {
  signId: Id
  classId: Id
  timeStamp?: string | number | undefined
  /** Told of a failure, after the member has read why. */
  failed?: () => void
  cb?: Taken<ClassSignDetail>
}

/**
 * A failed request doesn't reject here. The caller learns the outcome through `cb` or `failed`, so
 * awaiting the promise alone tells only that the attempt is over.
 */
async function sendScanned<T>(
  context: Context,
  request: () => Promise<T>,
  { otherwise, cb, failed }: { otherwise: string; cb?: Taken<T>; failed?: () => void },
): Promise<void> {
  let answer: T
  try {
    answer = await masked(context, request)
  } catch (failure) {
    await toastFailure(failure, otherwise)
    failed?.()
    return
  }
  // Outside the `try`, so that an error thrown by the caller's own callback isn't shown to the
  // member as a failed scan.
  cb?.(false, answer)
}

export const qrSign = (
  context: Context,
  { signId, classId, timeStamp, ...then }: ScannedSign,
): Promise<void> =>
  sendScanned(
    context,
    async () => {
      // The id becomes a part of the path, where an unencoded slash or question mark would change
      // which address is asked.
      const url = api.sign.signIn + encodeURIComponent(signId)
      const detail = await http.post<ClassSignDetail>(url, { signId, classId, timeStamp })
      // An answer without an id leaves no note, yet it still goes to `cb` as a success.
      if (detail?.id) {
        const { id, status, signTime } = detail
        // One scan is noted under two keys: the whole detail under its own id, and the short form
        // under the id of the sign-in, which is what the rows know.
        signIns.note(id, detail)
        ownSigns.note(signId, { id, status, signTime })
      }
      return detail
    },
    { otherwise: texts.trainStrings.classAction.signinFaild, ...then },
  )

export const qrReport = (
  context: Context,
  { classId, ...then }: { classId: Id; cb?: Taken<unknown>; failed?: () => void },
): Promise<void> =>
  sendScanned(
    context,
    async () => {
      const answer = await http.post<unknown>(api.sign.report, { classId })
      // Both 1 and '1' count as taken and are noted as 2, the value for having reported in.
      // Another answer leaves no note, but reaches `cb` all the same.
      if (Number(answer) === 1) ownReports.note(classId, { isReport: 2 })
      return answer
    },
    { otherwise: texts.trainStrings.classAction.signupFaild, ...then },
  )

/** Places in a class that a department may fill. */
export interface Nomination {
  id: Id
  /** 0 nobody yet, 1 under way; otherwise it is over. */
  status?: number
  reportNum?: number | null
  reportNumFinish?: number | null
  classInfo?:
    | (ClassRecord & {
        implementOrganization?: { name?: string } | null
        organization?: { name?: string } | null
        categoryName?: string | null
      })
    | null
  students?: ReportedPerson[] | null
}

export interface ReportedPerson {
  id: Id
  member: { id?: Id; fullName?: string; headPortraitPath?: string | null }
}

export async function getReportDetails(_: unknown, id: Id): Promise<Nomination> {
  const url = addressOf(api.classReportDetails, id)
  const report = existing(await http.get<Nomination>(url))
  // Awaited for its effect only: the result is dropped, and the report is returned as the same
  // object that was fetched.
  await bringMembers(Promise.resolve(report.students))
  return report
}

export interface Position {
  memberId?: Id
  majoyPosition?: { job?: { name?: string } | null } | null
}

/** One for each member, in the order of the ids: an empty one keeps its place. */
export const getPersonPosition = (
  _: unknown,
  { memberIds }: { memberIds: string },
): Promise<(Position | null | undefined)[]> =>
  inParts(memberIds, (some) =>
    answered(http.get<Listed<Position>>(api.personPostionUrl, { memberIds: some })),
  ).then((parts) => parts.flatMap(rowsOf<Position>))

export interface OrganizationLevel {
  id: Id
  name: string
  children?: OrganizationLevel[] | null
}

export const getOrganizationList = (
  _: unknown,
  { rootOrganization, organizationId }: { rootOrganization: Id; organizationId: Id },
): Promise<OrganizationLevel> =>
  http.get(api.organizationList, { rootId: rootOrganization, organizationId })

export interface PickedPerson {
  id: Id
  fullName?: string
  /** The account. */
  name?: string
  memberDetail?: { headPortraitPath?: string | null } | null
  /** Stands in the class or the nomination already. */
  initial?: boolean
}

interface PickerPage {
  organizationId: Id
  fullName: string
  page: number
  pageSize: number
}

export const getReportAddPerson = (
  _: unknown,
  { organizationId, fullName, page, pageSize }: PickerPage,
): Promise<Page<PickedPerson>> =>
  http.get(api.classReportAddPerson, { organizationId, fullName, page, pageSize })

/**
 * The id serves twice: it completes the address, and it stays in the body with the rest of the
 * form.
 */
export const putReportAddperson = (context: Context, form: Fields & { id: Id }): Promise<unknown> =>
  masked(context, () => http.put(addressOf(api.classReportDetails, form.id), form))

export const deletePersonDatas = (
  _: unknown,
  { id, studentId }: { id: Id; studentId: Id },
): Promise<unknown> => {
  // Both ids travel in the query, as no body is passed along. Id 5 and student 12 end in
  // `?id=5&studentId=12`.
  const query = new URLSearchParams({ id: String(id), studentId: String(studentId) }).toString()
  return http.delete(`${addressOf(api.classReportDeletePerson, id)}?${query}`)
}
