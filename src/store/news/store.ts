/*
 * Keeps one list of news items, which mutations replace or empty whole; the actions behind the
 * dynamic import return their answers and commit nothing.
 */
import { lazily } from '../lazily'
import type { HomeNewsItem } from '../home/types'

const state = { newsList: [] as HomeNewsItem[] }
export type NewsState = typeof state

export const news = {
  state,
  mutations: {
    CLE_SET_NEWS_LIST(news: NewsState) {
      news.newsList = []
    },
    SET_NEWS_LIST(news: NewsState, list: HomeNewsItem[]) {
      news.newsList = list
    },
  },
  actions: lazily(() => import('./actions'), { getNewsList: 0, getNewsCategory: 0 }),
}
