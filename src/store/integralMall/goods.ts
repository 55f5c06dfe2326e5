/*
 * Reads what the points mall shows: categories, banners, notices, goods and their details. Each
 * action takes the store context first, as dispatch demands, and returns the answer to its caller
 * without committing anything. Lists and pages are handed on as they come, while the two detail
 * readers pass through `existing`, which turns an empty answer into a failure with status 404.
 * Fields typed as nullable may be absent in an answer, so a screen has to allow for that.
 */
import { imall, noticeAPI } from '@/api/integralMall'
import { addressOf } from '../addressOf'
import { type Fields, http } from '@/commons/network/http'
import { answered } from '../answered'
import { existing } from '../existing'
import { logged } from '../logged'
import { masked } from '../masked'
import type { Id, Listed, Page } from '../records'
import type { Context } from '../types'

export interface MallGoods {
  id: Id
  name: string
  masterImgPath?: string | null
  /** Price in points. */
  integral: number
  saleCount?: number | null
  inventory?: number | null
  categoryId?: Id | null
}

export interface GoodsDetail extends MallGoods {
  /**
   * Both the list and its single entries may be null, so each entry needs a check before its path
   * is read.
   */
  images?: ({ path: string } | null)[] | null
  categoryName?: string | null
  description?: string | null
}

export interface MallCategory {
  id: Id
  categoryName: string
}

export interface GoodsBlock {
  categoryName: string
  mallGoods?: MallGoods[] | null
}

/** The name of the link's field is this client's choice. */
export interface MallBanner {
  path: string
  url?: string | null
  title?: string | null
}

export interface MallNotice {
  id: Id
  title: string
  publishTime: number
  isRead?: boolean
}

export interface MallNoticeDetail extends MallNotice {
  publisher?: string | null
  summary?: string | null
  content?: string | null
}

export interface GoodsQuery {
  /** Of the category; empty for goods of all of them. */
  id: Id
  page: number
  pageSize: number
  /** 0: the latest first; 1: the oldest. */
  shelfTimeSort: number
  name: string
  /** 0 or nothing is no bound. */
  integralStart?: number | string
  integralEnd?: number | string
}

/**
 * Shared by the three home page lists, so that they ask for equally many rows.
 */
const FIVE = { size: 5 }

export const getCategory = (_: Context): Promise<Listed<MallCategory>> =>
  http.get(imall.home.category)

export const getBanner = (_: Context): Promise<Listed<MallBanner>> => http.get(imall.home.banner)

export const getNotice = (_: Context): Promise<Listed<MallNotice>> => http.get(imall.home.notice)

export const recommendList = (_: Context): Promise<Listed<MallGoods>> =>
  http.get(imall.home.recommendList, FIVE)

export const exchangeList = (_: Context): Promise<Listed<MallGoods>> =>
  http.get(imall.home.exchangeList, FIVE)

export const getAggregateList = (_: Context): Promise<Listed<GoodsBlock>> =>
  http.get(imall.home.aggregateList, FIVE)

export function getGoodsList(
  _: Context,
  { id, page, pageSize, shelfTimeSort, name, integralStart, integralEnd }: GoodsQuery,
): Promise<Page<MallGoods>> {
  // A bound goes out when it is a number other than 0; empty text, undefined and text that is no
  // number are dropped. With 0 and 500 only `integralEnd` is sent, as a 0 there would otherwise
  // reach the server as a real limit.
  const bounds = Object.entries({ integralStart, integralEnd }).filter(([, bound]) => Number(bound))
  return http.get(imall.home.goodList, {
    id,
    page,
    pageSize,
    shelfTimeSort,
    name,
    ...Object.fromEntries(bounds),
  })
}

/**
 * `existing` stands behind `masked`, so the check for an empty answer runs on the result of the
 * masked request.
 */
export const get_goods_detail = (context: Context, id: Id): Promise<GoodsDetail> =>
  masked(context, () => answered(http.get<GoodsDetail>(addressOf(imall.home.goodDetail, id)))).then(
    existing,
  )

/** Whether the goods can be ordered now; a refusal says why not. */
export const validate_order = (_: Context, order: Fields): Promise<unknown> =>
  http.get(imall.home.validateOrder, order)

/**
 * Takes page and size from the caller; a failure is logged under the mall notices' own text.
 */
export const getNoticeList = (
  _: Context,
  { page, pageSize }: { page: number; pageSize: number },
): Promise<Page<MallNotice>> =>
  logged('获取商城公告列表失败', http.get(noticeAPI.noticeList, { page, pageSize }))

/** The server takes the notice for read. */
export const getNoticeDetails = (_: Context, id: Id): Promise<MallNoticeDetail> =>
  logged(
    '获取商城公告详情失败',
    answered(http.get<MallNoticeDetail>(addressOf(noticeAPI.noticeDetails, id))),
  ).then(existing)
