import { indexApi as askApi } from '@/api/ask'
import { indexApi } from '@/api/home'
import { http } from '@/commons/network/http'
import type { Time } from '@/commons/format/time'
import { answered } from '../answered'
import { masked } from '../masked'
import type { Id, Page } from '../records'
import type { Context } from '../types'

/** What somebody has done to something of the member's. */
export interface Mention {
  id: Id
  /** 1: read. */
  readStatus?: number
  createTime: Time
  senderName: string
  senderHeadPortrait?: string | null
  /** The deed and its object, such as "reply-discuss". */
  code: string
  /** Markup of the sender's words. */
  textContent?: string | null
  sourceTitle?: string | null
  businessId?: Id | null
  /** 1 question, 2 article, 3 share. */
  businessType?: number | null
}

type Wanted = Record<string, string | number>

export const askMyList = (context: Context, wanted: Wanted): Promise<Page<Mention>> =>
  masked(context, () => answered(http.get(indexApi().my.list, wanted)))

export const askMyListPage = (
  context: Context,
  { page, pageSize }: { page: number; pageSize: number },
): Promise<Page<Mention>> =>
  masked(context, () => answered(http.get(askApi().callMy, { page, pageSize })))
