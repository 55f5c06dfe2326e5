/*
 * Loads the home page twice against canned answers and compares what reached the back end. The
 * first load may send questions ahead; the second falls within the lifetime of that foresight, so
 * the client asks everything itself. Equal lists mean that what was foreseen is what the client
 * asks, and that a waiting answer was taken instead of being requested again.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { store } from '@/store/store'
import { answer } from '../../../tests/backEnd'
import { askAhead } from './askAhead'
import { configureHttp } from './http'
import { setVm } from '../session/setVm'

afterEach(() => void vi.unstubAllGlobals())

/**
 * Seven of these kinds have a path for their details; 77 has none and must lead to no request.
 */
const contents = [1, 2, 3, 4, 6, 9, 10, 77].map((dataType) => ({
  dataId: `d${dataType}`,
  dataType,
}))
const records = ({ ids }: Record<string, string>) => ids!.split(',').map((id) => ({ id }))
const list = [{ id: 'a' }, { id: 'b' }]

/**
 * Null and missing fields both occur, since both must vanish from the query; only a ranking's null
 * `dataRange` becomes type 0.
 */
const modules = [
  { moduleCode: 'big-banner' },
  { moduleCode: 'small-banner' },
  { moduleCode: 'quick-nav', regionCode: '[]' },
  { moduleCode: 'layout', appStyle: 'layout-2' },
  { moduleCode: 'layout' },
  { moduleCode: 'rank', regionCode: 'rank-knowledge', dataSource: 0, dataRange: 2 },
  { moduleCode: 'rank', regionCode: 'rank-topic' },
  { moduleCode: 'rank', regionCode: 'rank-question', dataSource: 1, dataRange: null },
  { moduleCode: 'lecturer' },
  { moduleCode: 'news' },
  { moduleCode: 'newest', type: '0', companyType: 1, dataRange: 3 },
  { moduleCode: 'hottest', dataRange: 3 },
  { moduleCode: 'hottest', type: null, companyType: null, dataRange: null },
  { moduleCode: 'unknown' },
].map((module, place) => ({ id: `m${place}`, name: '', ...module }))

test('what is asked ahead is what the home page asks, and it asks nothing twice', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  window.askAhead = askAhead
  localStorage.setItem('save_cookie', 'authorization=Bearer__t')
  // Answers wait under token and address together, so this must equal the stored token.
  const headers = { Authorization: 'Bearer__t' }
  configureHttp({ intercept: (request, send) => send({ ...request, headers }) })
  setVm({ $store: store, $router: { currentRoute: { value: {} } } as never })
  store.commit('REPLACE_STATE')
  // Differs from the member's own o1, so that a request which confuses the two organisations
  // shows.
  store.commit('SYSTEM_SET_ORGANIZATION_ID_SELECT', { id: 'o2' })

  const asked = answer({
    'system/setting': { currentUser: { id: 'm1', rootOrganization: { id: 'o1' } } },
    'system/home-config/organization': [{ id: 'o1' }, { id: 'o2' }],
    'system/rule-config/getkey': { value: '{"languageGroup":"1,2"}' },
    'system/home-config/config': { id: 'c2', organizationId: 'o2' },
    'system/home-module': modules,
    'system/home-footer': { content: '[{"bottom":[]}]' },
    'system/home-content': contents,
    'system/home-advertisement': list,
    'system/home-news': list,
    'system/topic/rank-watch': list,
    'training/home-lecturer': list,
    'training/student/class-info/front/find-by-ids': records,
    'course-study/gensee/front/find-by-ids': records,
    'course-study/course-info/front/find-by-ids': records,
    'course-study/course-info/front/recommend': list,
    'course-study/external-activity/list': records,
    'course-study/knowledge/rank-browse-count': list,
    'course-study/rank-study/cached': list,
    'exam/exam/front/find-by-ids': records,
    'exam/research-activity/front/find-by-ids': records,
    'ask-bar/question/home-hot': list,
    'ask-bar/attention/is-attention-by-topics': [],
  })
  const load = async () => {
    await store.dispatch('loadHome')
    await expect.poll(() => store.state.home.homeAjaxCount).toBe(0)
    // Emptying the log keeps the two loads apart; sorting leaves the order of sending out of the
    // comparison.
    return asked.splice(0).toSorted()
  }
  const first = await load()
  // This soon, nothing is asked ahead.
  expect(first).toEqual(await load())
  // Two loads that both stopped early would be equal as well.
  expect(first.length).toBeGreaterThan(30)
})
