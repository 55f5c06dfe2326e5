import lotteryAPI from '@/api/lottery'
import { type Fields, http } from '@/commons/network/http'
import { addressOf } from '../addressOf'
import { answered } from '../answered'
import { existing } from '../existing'
import { FOR_GOOD, createOwnDeeds } from '../own/ownDeeds'
import { type Id, type Listed, type Page, listOf, pageOfRows } from '../records'
import type { Context } from '../types'

export interface LotteryPrize {
  id: Id
  /** Its position number. */
  order: number
  imgPath?: string | null
  name?: string | null
  /** 0: a prize that only thanks for taking part. */
  isPrize?: number
}

/** The names of the fields beside `showType` are this client's choice. */
export interface LotteryInfo {
  id: Id
  name?: string | null
  /** 0 or nothing: the grid, the only layout there is. */
  showType?: number | null
  /** Points for one draw. */
  integral?: number | null
  startTime?: number | null
  endTime?: number | null
  imgPath?: string | null
  prizeList?: LotteryPrize[] | null
}

/** What one draw has brought. */
export interface PriziInfo {
  isPrize: number
  /** 0: points; 1: goods. */
  prizeType?: number | null
  lotteryPrizeId?: Id | null
  lotteryPrizeName?: string | null
  integral?: number | null
}

/** A draw as the server keeps it. */
export interface LotteryRecord {
  id: Id
  member?: { fullName?: string } | null
  lotteryPrizeName?: string | null
  /** 0: not exchanged; 1: applied for; 2: exchanged. */
  status: number
  source?: number | null
  lotteryTime?: number | null
  exchangeTime?: number | null
  prizeType?: number | null
  name?: string | null
  phone?: string | null
  address?: string | null
  expressNumber?: string | null
}

/** A prize that was claimed isn't offered once more. */
const claims = createOwnDeeds<Pick<LotteryRecord, 'status'>>('prize', FOR_GOOD)
const upToDate = (record: LotteryRecord): LotteryRecord => claims.laid(record.id, record)

/** Without an id, the activity that the mall offers; an empty record where there is none. */
export async function getLotteryInfo(_: Context, query: { id?: Id }): Promise<LotteryInfo> {
  const address = query.id ? addressOf(lotteryAPI.info, query.id) : lotteryAPI.info
  const info = await http.get<LotteryInfo>(address, query)
  if (query.id) existing(info)
  return { ...info, prizeList: listOf(info.prizeList) }
}

export const getLottery = async (_: Context, query: Fields): Promise<PriziInfo> =>
  await answered(http.tell<PriziInfo>(lotteryAPI.lottery, query))

export const getRecords = (_: Context, query: Fields): Promise<Listed<LotteryRecord>> =>
  http.get(lotteryAPI.records, query)

export async function lotteryRecord(_: Context, query: Fields): Promise<Page<LotteryRecord>> {
  return pageOfRows(await http.get<Page<LotteryRecord>>(lotteryAPI.record, query), upToDate)
}

export const lotteryDetail = async (_: Context, id: Id): Promise<LotteryRecord> =>
  upToDate(
    existing(await answered(http.get<LotteryRecord>(addressOf(lotteryAPI.lotteryDetail, id)))),
  )

export async function lotteryExchange(_: Context, body: Fields & { id: Id }): Promise<unknown> {
  const reply = await http.put(addressOf(lotteryAPI.lotteryExchange, body.id), body)
  // Goods wait until an administrator agrees; points are there at once.
  claims.note(body.id, { status: body.address ? 1 : 2 })
  return reply
}

export const lotteryNotice = (_: Context, id: Id): Promise<{ description?: string | null }> =>
  http.get(addressOf(lotteryAPI.lotteryNotice, id))
