import newsAPI from '@/api/news'
import { http } from '@/commons/network/http'
import { askList } from '../askList'
import type { HomeNewsItem } from '../home/types'
import type { Page } from '../records'
import { logged } from '../logged'
import type { Context } from '../types'
import type { NewsState } from './store'

export interface NewsCategory {
  id: string
  name: string
}

interface NewsPage {
  page: number
  pageSize: number
  /** An organisation, or with `bool` the configuration of a business home. */
  id: string
  bool?: boolean | number | string | undefined
  /** Empty: all categories. */
  activeId: string
}

const FAILED = '请求失败原因如下'

/** A page of articles; the screen puts the list together. */
export function getNewsList(
  _: Context<NewsState>,
  { bool, page, pageSize, id, activeId: categoryId }: NewsPage,
): Promise<Page<HomeNewsItem>> {
  const [url, owner] = bool
    ? [newsAPI.buListNew_URL, { homeConfigId: id }]
    : [newsAPI.newsList, { organizationId: id }]
  return logged(FAILED, http.get(url, { page, pageSize, ...owner, categoryId }))
}

export const getNewsCategory = (_: Context<NewsState>): Promise<NewsCategory[]> =>
  logged(FAILED, askList(newsAPI.categoryList))
