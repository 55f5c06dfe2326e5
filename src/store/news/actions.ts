import newsAPI from '@/api/news'
import { http } from '@/commons/http'
import type { HomeNewsItem, Page } from '../home/types'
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

async function logged<T>(ask: Promise<T>): Promise<T> {
  try {
    return await ask
  } catch (failure) {
    console.warn('请求失败原因如下:', (failure as Error).message)
    throw failure
  }
}

/** A page of articles; the screen puts the list together. */
export function getNewsList(
  _: Context<NewsState>,
  { bool, page, pageSize, id, activeId: categoryId }: NewsPage,
): Promise<Page<HomeNewsItem>> {
  const [url, owner] = bool
    ? [newsAPI.buListNew_URL, { homeConfigId: id }]
    : [newsAPI.newsList, { organizationId: id }]
  return logged(http.get(url, { page, pageSize, ...owner, categoryId }))
}

export const getNewsCategory = (_: Context<NewsState>): Promise<NewsCategory[]> =>
  logged(http.get(newsAPI.categoryList))
