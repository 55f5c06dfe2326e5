/*
 * Checks how the loaders of the home page's modules put their rows together, by running the real
 * store on canned answers. Most contents come in two steps, a list of ids and then the details by
 * kind, so the tests look at how the two are joined and what happens when one of them is lost.
 * Others hold an answer back, to see that a late one doesn't undo what happened meanwhile. Where
 * addresses matter, the list of requests from answer is compared.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setVm } from '@/commons/session/setVm'
import { answer, refused } from '../../../tests/backEnd'
import { store } from '../store'

/**
 * A function, so that each look reads the state as it stands after the commits and not an object
 * kept from before.
 */
const home = () => store.state.home

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  setVm({ $store: store, $router: {} as never })
  store.commit('REPLACE_STATE')
  // One module is still to come, so a load that counts itself exactly once brings the number to 0.
  store.commit('HOME_SUB_HOME_AJAX_COUNT', 1)
})
afterEach(() => void vi.unstubAllGlobals())

/**
 * Kinds 9 and 3 are looked up as a course and an exam, one given as a number and one as a string.
 * No details are asked for kind 5, so x1 shows what becomes of a row without them.
 */
const contents = [
  { dataId: 'c1', dataType: 9, imagePath: 'own.png', name: null },
  { dataId: 'e1', dataType: '3' },
  { dataId: 'x1', dataType: 5 },
]
const details = {
  'system/home-content': contents,
  'course-study/course-info/front/find-by-ids': [
    { id: 'c1', name: 'Course', coverPath: 'c.png', imagePath: null },
  ],
  'exam/exam/front/find-by-ids': [
    { id: 'e1', name: 'Exam', coverIdPath: 'id.png', coverPath: 'e.png' },
  ],
}
const layout = { moduleHomeConfigId: 'm', clientType: 2, size: 6 }

test('contents get their details; the organisation’s own picture comes first', async () => {
  answer(details)
  await store.dispatch('getHomeLayoutDatas', { ...layout, index: 2 })
  // Course c1 shows own.png from the content instead of c.png from its details. The exam has no
  // picture in its content, so id.png, its coverIdPath, goes before e.png. x1 stays in its place.
  expect(home().homeLayoutDatas[2]).toMatchObject([
    { name: 'Course', coverPath: 'own.png' },
    { coverPath: 'id.png' },
    { dataId: 'x1' },
  ])
  await store.dispatch('getHomeLayoutDatas', { ...layout, index: 'moreDatas' })
  // The "more" list keeps the pictures apart instead of choosing one. The null imagePath in the
  // course's details must not wipe out own.png from the content.
  expect(home().homeLayoutDatas.moreDatas).toMatchObject([
    { coverPath: 'c.png', imagePath: 'own.png' },
    { coverPath: 'e.png', coverIdPath: 'id.png' },
    { dataId: 'x1' },
  ])
  expect(home().homeAjaxCount).toBe(0)
})

// Details have to be matched by kind as well as by id. By id alone, both rows with number 7 would
// end up with the same name.
test('contents of several kinds may have the same number', async () => {
  answer({
    'system/home-content': [
      { dataId: 7, dataType: '9' },
      { dataId: 7, dataType: 3 },
    ],
    'course-study/course-info/front/find-by-ids': [{ id: 7, name: 'Course' }],
    'exam/exam/front/find-by-ids': [{ id: 7, name: 'Exam' }],
  })
  await store.dispatch('getHomeLayoutDatas', { ...layout, index: 0 })
  expect(home().homeLayoutDatas[0]!.map(({ name }) => name)).toEqual(['Course', 'Exam'])
})

test('lost details take no others away, and count once; what is gone has no card', async () => {
  answer({ ...details, 'exam/exam/front/find-by-ids': refused(1, 500) })
  // The load rejects so that its caller can ask again, although the rows that did arrive are
  // already in the state.
  await expect(store.dispatch('getHomeLayoutDatas', { ...layout, index: 0 })).rejects.toThrow(
    'details',
  )
  // The count goes from 1 to 0 despite the failure. A second step down would make it -1.
  expect(home()).toMatchObject({ homeAjaxCount: 0, moreLoadLayoutDatasEnding: false })
  expect(home().homeLayoutDatas[0]).toMatchObject([{ name: 'Course' }, { dataId: 'x1' }])

  // A null in an answer that did arrive means that the course is gone. Its card is dropped and the
  // load succeeds, unlike above, where the whole answer was missing.
  answer({ ...details, 'course-study/course-info/front/find-by-ids': [null] })
  await store.dispatch('getHomeLayoutDatas', { ...layout, index: 0 })
  expect(home().homeLayoutDatas[0]).toMatchObject([{ name: 'Exam' }, { dataId: 'x1' }])
})

test.each([
  ['layout-2', 5],
  ['layout-3', 4],
  ['', 6],
])('appStyle "%s" shows %i contents', async (appStyle, size) => {
  // The size in the layout is 6. The two named styles ask for 5 and 4 in its place, and an empty
  // style leaves it alone.
  const asked = answer({ 'system/home-content': [] })
  await store.dispatch('getHomeLayoutDatas', { ...layout, appStyle, index: 0 })
  expect(asked).toEqual([`system/home-content?moduleHomeConfigId=m&size=${size}&clientType=2`])
})

test.each([
  ['rank-knowledge', 'course-study/knowledge/rank-browse-count?size=3'],
  ['rank-topic', 'system/topic/rank-watch?size=10'],
  ['rank-question', 'ask-bar/question/home-hot?size=5'],
])('%s', async (regionCode, address) => {
  // No address has an answer here. The loads may fail, which is why their failures are dropped:
  // only what was asked counts.
  const asked = answer({})
  const load = { regionCode, type: 'nowrap' as const, organization: 'o2', dataRange: 1 }
  await store.dispatch('getHomeRank', { ...load, dataSource: 0 }).catch(() => {})
  // Until the member is known, the organization of the region, o2, is asked for. Afterwards the
  // same load asks for the member's root organization, o1.
  store.commit('HOME_SET_USER_FIRST_DATAS', {
    currentUser: { id: 'm1', rootOrganization: { id: 'o1' } },
  })
  await store.dispatch('getHomeRank', { ...load, dataSource: 0 }).catch(() => {})
  expect(asked).toEqual([
    `${address}&type=1&organizationId=o2`,
    `${address}&type=1&organizationId=o1`,
  ])
})

test('a member’s hot topics say which of them the member follows', async () => {
  store.state.login.isLogin = true
  answer({
    'system/topic/rank-watch': [{ id: 1 }, { id: 2 }],
    'ask-bar/attention/is-attention-by-topics': [{ id: 'f', businessId: '2' }],
  })
  await store.dispatch('getHomeRank', { regionCode: 'rank-topic', type: 'nowrap', index: 1 })
  // The topic has the number 2 and the follow names it as "2", so the two must be compared as
  // strings. A topic without a follow gets null rather than no field.
  const unfollowed = { id: 1, followId: null }
  expect(home().homeHotDatas[1]).toEqual([unfollowed, { id: 2, followId: 'f' }])

  // A follow while the next answer is on its way, on rows that were kept since the last start.
  home().homeHotDatas = JSON.parse(JSON.stringify(home().homeHotDatas))
  let arrive = (_: object[]) => {}
  // The promise runs its function at once, so arrive already settles this answer by the time it is
  // called below.
  const late = new Promise((resolve) => (arrive = resolve))
  const asked = answer({
    'system/topic/rank-watch': [{ id: 1 }, { id: 2 }],
    'ask-bar/attention/is-attention-by-topics': () => late,
  })
  const refreshed = store.dispatch('getHomeRank', {
    regionCode: 'rank-topic',
    type: 'nowrap',
    index: 1,
  })
  // Two requests mean that the topics are there and the question about follows is on its way. Only
  // then does the commit below fall into the gap that is to be tested.
  await vi.waitFor(() => expect(asked).toHaveLength(2))
  store.commit('HOME_SET_TOPIC_FOLLOW', { id: '1', followId: 'g' })
  arrive([])
  await refreshed
  // The late answer knows of no follows. Topic 2 therefore loses its old one, while topic 1 keeps
  // "g", which was set after the question had gone out.
  expect(home().homeHotDatas[1]).toMatchObject([{ followId: 'g' }, { followId: null }])
})

test('a "more" list shows what was asked last', async () => {
  let arrive = (_: object[]) => {}
  const slow = new Promise((resolve) => (arrive = resolve))
  answer({
    'course-study/knowledge/rank-browse-count': () => slow,
    'system/topic/rank-watch': [{ id: 't1' }],
  })
  const first = store.dispatch('getHomeRankMore', { regionCode: 'rank-knowledge', size: 20 })
  // Asked second but answered first. The knowledge rows arrive after it and must not replace the
  // topics.
  await store.dispatch('getHomeRankMore', { regionCode: 'topic', size: 20 })
  arrive([{ id: 'k1' }])
  await first
  expect(home().homeMoreHotDatas).toEqual([{ id: 't1' }])
})

test('an overtaken "more" list keeps to its own module', async () => {
  let arrive = (_: object[]) => {}
  const slow = new Promise((resolve) => (arrive = resolve))
  const rowOf = (name: string) => [{ dataId: name, dataType: 5, name }]
  answer({
    'system/home-content': ({ moduleHomeConfigId }: Record<string, string>) =>
      moduleHomeConfigId === 'slow' ? slow : rowOf('quick'),
  })
  const more = { ...layout, index: 'moreDatas' as const }
  const first = store.dispatch('getHomeLayoutDatas', { ...more, moduleHomeConfigId: 'slow' })
  await store.dispatch('getHomeLayoutDatas', more)
  arrive(rowOf('slow'))
  // The overtaken load still resolves with its own rows, so whoever waits for it doesn't get those
  // of another module. Only the shared moreDatas stays with the load that was asked last.
  expect(await first).toMatchObject([{ name: 'slow' }])
  expect(home().homeLayoutDatas.moreDatas).toMatchObject([{ name: 'quick' }])
})

test('neither an empty row nor a lecturer without a record takes the others away', async () => {
  answer({ 'training/home-lecturer': [null, { id: 'l1', lecturer: null }, { id: 'l2' }] })
  await store.dispatch('getHomeTeacherBillBoard', { moduleHomeConfigId: 'm', size: 100 })
  // The empty row is dropped. A lecturer that is null and one that is missing both become {}, so
  // their fields can be read without a check.
  expect(home().homeTeacherBillBoradDatas).toEqual([
    { id: 'l1', lecturer: {} },
    { id: 'l2', lecturer: {} },
  ])
})
