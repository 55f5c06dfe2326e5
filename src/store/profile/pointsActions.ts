/*
 * Covers the member's points: exchanging credits or class hours for them, their history and rules,
 * and the orders of the mall. Only `exchangeAvailable` writes to the store; the other actions hand
 * their result to the caller. Order lines, whether from the list or from the details, pass through
 * `orderLine`, so that readers find an object in `mallOrder`.
 */
import { myMall } from '@/api/integralMall'
import { ownPointsAPI } from '@/api/profile/integralMall'
import { sysAPI } from '@/api/sys'
import { type Fields, http } from '@/commons/network/http'
import { answered } from '../answered'
import { existing } from '../existing'
import { latest } from '../latest'
import { type Id, type Listed, type Page, listOf, pageOfRows } from '../records'
import type { Context } from '../types'
import type { ProfileState } from './state'

type ProfileContext = Context<ProfileState>

/** 0: credits; 1: class hours. */
export type Unit = 0 | 1

export interface IntegralDetail {
  id?: Id
  ruleName?: string
  createTime?: number
  /** Negative when spent. */
  score: number
  typeStr?: string | null
  /** The balance that the row carries. */
  availableScore?: number
}

export interface IntegralRule {
  ruleKey: string
  descFirst?: string
  descSecond?: string
  descThird?: string | null
  ruleScore?: number | null
  ruleNum?: number | null
}

export interface IntegralAspect {
  aspectDesc: string
  ruleList?: IntegralRule[] | null
}

export interface GradeLevel {
  gradeScore?: number | null
  gradeName?: string
  cover?: string | null
}

export interface MallOrder {
  id: Id
  code?: string
  orderTime?: number | string
  /** 0 to 3: awaits shipment, receipt, comment, nothing any more. */
  status: number
  /** 1: by express; 2: picked up. */
  expressType: number
  expressTypeText?: string
  recipient?: string | null
  recipientNumber?: string | null
  recipientAddress?: string | null
  postcode?: string | null
  pickUpPoint?: string | null
  expressCompany?: string | null
  trackingNo?: string | null
  notes?: string | null
}

/** One line of an order; each is about one kind of goods. */
export interface MallOrderItem {
  /**
   * Identifies the line. The order has its own id in `mallOrder.id`, which is the one that
   * ownOrders compares after a receipt.
   */
  id: Id
  mallGoods?: { id: Id; name?: string; mallImage?: { path?: string } | null } | null
  goodsIntegral?: number
  goodsCount?: number
  itemIntegral?: number
  /** 1: receipt can be confirmed; 2: a comment can be written. */
  sureflag?: number
  mallOrder: MallOrder
}

/** What the member has of a unit. */
export async function unitsLeft(_: ProfileContext, type: Unit): Promise<number | undefined> {
  const url = ownPointsAPI().exchangeAvailable
  const { result } = await http.get<{ result?: number | null }>(url, { type })
  // Null becomes undefined, which stands for an unknown amount in the state, while 0 stays 0 and
  // means that nothing is left.
  return result ?? undefined
}

/** Dispatches that are overtaken by one for another unit leave nothing behind. */
export async function exchangeAvailable(context: ProfileContext, type: Unit): Promise<void> {
  // Has to be taken before the request starts. If unit 0 is asked for and then unit 1, a late
  // answer for 0 finds `isWanted()` false and can't overwrite the amount of 1.
  const isWanted = latest('units to exchange')
  try {
    const units = await unitsLeft(context, type)
    // An undefined amount is committed as well, and so clears the number of the unit shown before.
    if (isWanted()) context.commit('SET_INTEGRAL_AVAILABLE', units)
  } catch (failure) {
    // The dispatch still resolves after a failure, and `available` keeps its former value.
    console.warn('exchangeAvailable:', (failure as Error).message)
  }
}

/** What one unit gives, in points; an empty record where the unit can't be exchanged. */
export const exchangeRule = (
  _: ProfileContext,
  type: Unit,
): Promise<{ integral?: number | null }> => http.get(ownPointsAPI().exchangeRule, { type })

export const toChange = (
  _: ProfileContext,
  exchange: { type: Unit; number: number; requestId: string },
): Promise<unknown> => http.post(ownPointsAPI().integralExchange, exchange)

/**
 * The back end calls the page number `page`, hence the renaming of `pageNum`.
 */
export const getIntegralExchangeList = (
  _: ProfileContext,
  { pageNum, pageSize }: { pageNum: number; pageSize: number },
): Promise<Page<IntegralDetail>> => http.get(sysAPI().personListFlow, { page: pageNum, pageSize })

export const getRatingRule = (_: ProfileContext): Promise<GradeLevel[]> =>
  http.get<Listed<GradeLevel>>(ownPointsAPI().ratingRule).then(listOf)

export const getIntegralGrade = (_: ProfileContext): Promise<IntegralAspect[]> =>
  http.get<Listed<IntegralAspect>>(ownPointsAPI().integralGrade).then(listOf)

/**
 * An order line without its order gets an empty one, so that reading `mallOrder.id` or
 * `mallOrder.status` yields undefined instead of throwing. Comparisons such as `status >= 2` are
 * then false.
 */
const orderLine = (item: MallOrderItem): MallOrderItem => ({
  ...item,
  mallOrder: item.mallOrder ?? {},
})

export async function loadOredrList(
  _: ProfileContext,
  query: Fields,
): Promise<Page<MallOrderItem>> {
  return pageOfRows(await http.get<Page<MallOrderItem>>(myMall.myOrderList, query), orderLine)
}

/**
 * `existing` must come before `orderLine`, which reads a property of the item and would throw a
 * TypeError on null.
 */
export const getOrderDetails = async (
  _: ProfileContext,
  query: { id: Id },
): Promise<MallOrderItem> =>
  orderLine(existing(await answered(http.get<MallOrderItem>(myMall.orderDetails, query))))

export const sureOrder = (_: ProfileContext, form: { orderId: Id }): Promise<unknown> =>
  http.post(myMall.sureOrder, form)

export const evaluationOrder = (
  _: ProfileContext,
  form: { id: Id; orderId: Id; content: string },
): Promise<unknown> => http.post(myMall.evaluationOrder, form)
