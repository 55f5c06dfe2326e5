/*
 * Maps the code of a navigation entry to a route, either a plain path or a location with params or
 * a query. The table is built anew at each call, so the news and ranking targets follow the ids
 * that the store holds at that moment.
 */
import type { RouteLocationRaw } from 'vue-router'
import type { QuickNavItem } from '@/store/home/types'
import { store } from '@/store/store'

/** The screen that an entry of the quick navigation opens; nothing for one without a screen here. */
export function targetOf({ code, name }: QuickNavItem): RouteLocationRaw | undefined {
  const { homeConfig, homeNewId } = store.state.home
  const targets: Partial<Record<string, RouteLocationRaw>> = {
    course: '/study/course/index',
    subject: '/study/subject/index',
    knowledge: '/knowledge',
    news: { name: 'news', params: { id: homeNewId || homeConfig } },
    ask: '/ask',
    ranking: `/rank/${homeConfig}`,
    activity: '/activity',
    shop: { path: '/integral-mall/index', query: { name } },
    exam: '/activity/exam/list',
    research: '/activity/research/list',
    class: '/activity/classes/list',
    match: { path: '/match/index', query: { name } },
    game: '/game',
    gensee: '/activity/gensee/list/0',
  }
  // An unlisted code gives undefined, which callers have to handle before they navigate.
  return targets[code]
}
