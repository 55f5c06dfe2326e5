import { sysAPI } from '@/api/sys'
import { http } from '@/commons/network/http'
import { type Id, type Listed, listOf } from '../records'
import type { Context } from '../types'

export interface BusinessNotice {
  id: Id
  title: string
  content?: string
  publishTime: number
  organization?: { name?: string } | null
  /** 0 for an unread one. */
  isRead?: number
  announcementDetail?: { readStatus?: boolean } | null
}

/** Those of the notices' own page. */
export const loadNoticeList = (context: Context): Promise<BusinessNotice[]> =>
  getSysNotice(context, 1)

export const getSysNotice = async (_: Context, from: number): Promise<BusinessNotice[]> =>
  listOf(await http.get<Listed<BusinessNotice>>(sysAPI().publicNotice, { from }))

/** The names of this request's fields are the client's own guess. */
export const readBusinessNotice = (_: Context, id: Id): Promise<unknown> =>
  http.post(sysAPI().insertReadStatus, { announcementId: id, readStatus: 1 })
