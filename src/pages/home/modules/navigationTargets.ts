import type { RouteLocationRaw } from 'vue-router'
import { store } from '@/store/store'

/** The screen that an entry of the quick navigation opens; nothing for one without a screen here. */
export function targetOf(code: string): RouteLocationRaw | undefined {
  const { homeConfig, homeNewId } = store.state.home
  const targets: Partial<Record<string, RouteLocationRaw>> = {
    course: '/study/course/index',
    subject: '/study/subject/index',
    knowledge: '/knowledge',
    news: { name: 'news', params: { id: homeNewId || homeConfig } },
    ask: '/ask',
    ranking: `/rank/${homeConfig}`,
    activity: '/activity',
    shop: '/integral-mall/index',
    exam: '/activity/exam/list',
    research: '/activity/research/list',
    class: '/activity/classes/list',
    match: '/match/index',
    game: '/game',
    gensee: '/activity/gensee/list/0',
  }
  return targets[code]
}
