import api from '@/api/activity'
import { type Fields, http } from '@/commons/http'
import type { Id, Page } from '../records'

export interface ListedExam {
  id: Id
  name: string
  joinNumber?: number | null
  /** In hundredths. */
  credit?: number | null
  startTime?: number | null
  endTime?: number | null
}

interface WantedPage {
  pageNum: number
  size: number
  /** 0: all. 1: in progress. 2: to come. 3: over. */
  status: number
}

export async function getExamDataListAction(
  _: unknown,
  { pageNum: page, size: pageSize, status: searchStatus }: WantedPage,
): Promise<ListedExam[]> {
  const wanted = { page, pageSize, searchStatus, clientType: 2 }
  const { items } = await http.get<Page<ListedExam>>(api.exam, wanted)
  return items
}

/** Signs the member up with what an exam asks to know. */
export const submitSiginDataAction = (_: unknown, form: Fields): Promise<unknown> =>
  http.post(api.exam_signUp, form)

/** What the organisation knows of the signed-in member. */
export interface UserDetail {
  fullName?: string
  /** The account. */
  name?: string
  sex?: number | string | null
  phoneNumber?: string | null
  email?: string | null
  organization?: { name?: string } | null
  compOrganization?: { name?: string } | null
  memberDetail?: { credentialValue?: string | null } | null
}

export const userDetailAction = (_: unknown, wanted: Fields = {}): Promise<UserDetail> =>
  http.get(api.userDetail, wanted)
