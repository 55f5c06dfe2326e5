/*
 * Runs store actions for activities, exams, classes and practice papers against prepared answers,
 * which are keyed by the path that is asked for. What an action returns, commits or pushes is
 * compared with the expected shape, and the list of asked paths shows which requests it made. The
 * store is shared by the tests, while the record of pushes is cleared before each.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { watchEffect } from 'vue'
import router from '@/start/routes'
import { allScreens } from '@/commons/links/allScreens'
import { setVm } from '@/commons/session/setVm'
import { answer, refused } from '../../../tests/backEnd'
import { readPage } from '../records'
import { store } from '../store'

// The actions come with the screens, whose module loads the store modules first. A dispatch before
// that could find no action.
await allScreens()

const push = vi.fn(() => Promise.resolve())

beforeEach(() => {
  push.mockClear()
  // A copy of the router with its own `push`: a jump is recorded, and no screen opens.
  setVm({ $store: store, $router: { ...router, push } as never })
  store.state.login.isLogin = true
})
afterEach(() => vi.unstubAllGlobals())

/**
 * One source refuses and one answers without `items`: the first must count as a failure, the
 * second as empty.
 */
const lists = {
  'exam/exam/front/processing-activity-list': { items: [{ id: 1, startTime: 10 }] },
  'training/student/class-info/processing-activity-list': refused(2, 500),
  'course-study/gensee/processing-activity-list': { items: [{ id: 1 }] },
  'exam/research-activity/processing-activity-list': {},
  'course-study/external-activity/processing-activity-list': {
    items: [{ id: 7, startTime: 5, beginTime: 20 }],
  },
}

test('activities of all kinds in one list; a source that fails is told apart from an empty one', async () => {
  const asked = answer(lists)
  const wanted = { page: 1, pageSize: 10, currentTime: 9, config: { platform: '2' } }
  const list = await store.dispatch('getInProcessingDataList', wanted)
  // An external activity starts at its `beginTime`, so 20 takes the place of 5, which lives on as
  // `byST`. The spread leaves behind `failures`, which sits on the list itself.
  expect([...list]).toEqual([
    { id: 1, startTime: 10, byST: 10, dataType: 2, dataGroup: 0 },
    { id: 1, dataType: 0, dataGroup: 0 },
    { id: 7, startTime: 20, beginTime: 20, byST: 5, dataType: 4, dataGroup: 0 },
  ])
  expect(list.failures).toHaveLength(1)
  expect(asked[0]).toContain('?page=1&pageSize=10&currentTime=9&config%5Bplatform%5D=2')
  expect(asked.filter((path) => !path.includes('currentTime'))).toHaveLength(1)

  const onDesktop = { ...wanted, config: { platform: '1' } }
  expect(await store.dispatch('getInProcessingDataList', onDesktop)).toHaveLength(2)
  // The paths of both calls add up here, as nothing empties the record between them.
  expect(asked).toHaveLength(9)
})

test('recommendations are there at once, and get their covers where they are shown', async () => {
  // Stands in until the covers are asked for. Then it is the resolver of that request, so the test
  // decides when they come.
  let arrive = (_: unknown) => {}
  const asked = answer({
    'exam/activity/recommends-activity-list': [
      { type: 2, targetId: 5, name: 'Live' },
      { type: 3, targetId: 5, name: 'Exam' },
      { type: 2, targetId: 6, name: 'Another' },
    ],
    'course-study/gensee/front/find-by-ids': () => new Promise((resolve) => (arrive = resolve)),
  })
  const list = await store.dispatch('getActivityBannerAction', { platform: '2' })
  const shown: unknown[] = []
  // Runs at once and again with each cover that is set, so it also proves that the returned list
  // is reactive.
  watchEffect(() => shown.push(list.map(({ coverId }) => coverId)), { flush: 'sync' })
  await vi.waitFor(() => expect(asked).toHaveLength(2))
  // The exam has the target 5 as well, but covers are asked for by the ids of type 2 alone.
  expect(asked[1]).toContain('?ids=5,6')
  arrive([{ id: '5', coverPath: 'a.jpg' }])
  // The text '5' finds the number 5. The exam with the same target gets no cover, nor does 6, for
  // which no record came.
  await vi.waitFor(() => expect(shown.at(-1)).toEqual(['a.jpg', undefined, undefined]))
})

const registering = 'course-study/external-activity-progress/student/registering/7'

// The last column is the address before the test encodes it. With type 0 the braces are encoded
// once already, so the pushed address has %257B where type 1 has %7B. A reply of '200' counts like
// 200; 300 opens nothing.
test.each([
  ['https://fair.example.com/a?t={token}', 1, 200, 'https://fair.example.com/a?t={token}'],
  ['https://fair.example.com/a?t={token}', 0, '200', 'https://fair.example.com/a?t=%7Btoken%7D'],
  ['https://fair.example.com/a', 1, 300, undefined],
  ['javascript:alert(1)//http://a.b', 1, 200, undefined],
  ['https://intranet/a', 1, 200, undefined],
])('%s with type %s and the answer %s opens %s', async (url, type, reply, opened) => {
  const asked = answer({
    [registering]: reply,
    'course-study/external-activity/visits/7': refused(2),
  })
  await store.dispatch('gotoEexternalActivity', { id: '7', url, type, isOutSubject: true })
  const address = encodeURI(opened ?? '')
  const state = { linkWords: '外部活动', vouchedFor: address }
  const pushed = { name: 'jumpOut-address', params: { address }, state }
  expect(push.mock.calls).toEqual(opened ? [[pushed]] : [])
  const isPublic = url.startsWith('https://fair')
  // For the last two addresses the action must stop before it asks to register; the one answered
  // with 300 has asked.
  expect(asked.includes(registering)).toBe(isPublic)
})

test('an exam that was never taken offers no attempts, also where figures are texts', async () => {
  answer({ 'exam/exam/front/activity-list': { items: [{ id: '7', examedTimes: '0' }] } })
  const exams = await store.dispatch('getExamDataListAction', { pageNum: 1, size: 10, status: 0 })
  // The exact shape matters: a field for attempts with a value would fail here, and so would '0'
  // left as a text.
  expect(exams).toEqual([{ id: '7', examedTimes: 0 }])
})

test.each([
  ['exam/exam/front/activity-list', 'getExamDataListAction', { status: 0 }],
  ['training/student/class-info/activity-list', 'getClassRows', { status: 0 }],
  ['training/ftwof/front/ftwof-classInfo-join', 'getLessonClassRows', { ftwofId: 'f1' }],
] as const)('%s hides a row, and the list goes on', async (address, action, wanted) => {
  // Nine rows for a size of 10, as if one were hidden. By their number this page would look like
  // the last; the `recordCount` of 30 says that more follow, and the action has to pass that on to
  // `readPage`.
  const items = Array.from({ length: 9 }, (_, id) => ({ id, classInfo: { id } }))
  answer({ [address]: { items, recordCount: 30 } })
  const rows = await store.dispatch(action, { pageNum: 1, size: 10, ...wanted } as never)
  expect(readPage(rows as object[], { page: 1, pageSize: 10 }).isLast).toBe(false)
})

test('classes of a lesson say when it is taught, and what they are about', async () => {
  const classInfo = { id: 3, className: 'A', status: 5, bannerPath: 'b.jpg', startTime: 1 }
  const topics = [{ topicId: 8 }]
  const asked = answer({
    'training/ftwof/front/ftwof-classInfo-attend': {
      items: [
        {
          id: 30,
          classInfo: { ...classInfo, topics },
          classActivity: { startTime: 4 },
          startTime: 2,
        },
        { id: 31, classInfo: { ...classInfo, id: 4 }, startTime: 2 },
      ],
    },
    'system/topic/ids': [{ id: '8', name: 'Safety' }],
  })
  const wanted = { ftwofId: 'f1', pageNum: 1, size: 10, filter: 'attend' }
  const classes = await store.dispatch('getCourseClassListAction', wanted)
  // The time of the activity, 4, goes before the row's 2 and the class's own 1. Without an
  // activity the row's 2 holds. The id is that of the class, 3, and not the row's 30.
  expect(classes).toMatchObject([
    { id: 3, className: 'A', startTime: 4, topics: [{ topicId: 8, topicName: 'Safety' }] },
    { id: 4, startTime: 2, topics: [] },
  ])
  expect(asked[1]).toBe('system/topic/ids?ids=8')
})

test.each([
  ['whole', { recordId: 7, name: 'Safety', questions: [{ id: 1 }, null] }, 7, 'Safety'],
  ['as its questions alone', [{ id: 1 }, null], '', ''],
])('a practice paper that comes %s', async (_, reply, recordId, name) => {
  answer({ 'exam/practice/front/enter': reply })
  await store.dispatch('getPracticeEnter', { id: 1 })
  const paper = store.getters.gettersPracticeWriteData
  // Both shapes end up as one kind of paper: the null question is dropped, and a bare list gets ''
  // for the id and name it lacks.
  expect(paper).toEqual({ recordId, name, questions: [{ id: 1 }] })
})
