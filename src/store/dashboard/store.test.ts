/*
 * Tests the dashboard store from the outside: a test describes the replies by path, dispatches
 * `dashTemplate` and looks at the state afterwards. Opening a board starts the loaders without
 * waiting for them, so `settled` watches `dashCount` until the figures are in. The store is one
 * instance for all tests, which is why the board is cleared before each of them.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import '@/store/screenModules'
import { setVm } from '@/commons/session/setVm'
import { answer, refused } from '../../../tests/backEnd'
import { store } from '../store'
import type { DashWidget } from './state'

beforeEach(() => {
  setVm({ $store: store, $router: {} } as never)
  store.commit('CLEAR_BOARD_DATAS')
  // Keeps expected warnings out of the test output; `restoreAllMocks` puts the real function back.
  vi.spyOn(console, 'warn').mockReturnValue()
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

const state = () => store.state.dashboard
/**
 * `left` is the number of widgets that are expected to go on waiting, such as one of an unknown
 * kind, for which nothing is ever read.
 */
const settled = (left = 0) => vi.waitFor(() => expect(state().dashCount).toBe(left))

type Given = Partial<DashWidget> | null
/**
 * Builds a layout as the back end sends it, with the containers as JSON text. The first entry has
 * `own` in place of `cube` and must not become a widget; a null stays in the list as an empty
 * place. `newID` is the position among the arguments unless the widget brings its own.
 */
const layout = (...widgets: Given[]) => ({
  dashboard: { name: 'board' },
  canvas: {
    containers: JSON.stringify([
      {
        cubeLayout: {
          renderList: [
            { own: { name: 'HotTopics' } },
            ...widgets.map((widget, newID) => widget && { cube: { newID, ...widget } }),
          ],
        },
      },
    ]),
  },
})
/** An answer that comes when it is told to. */
function later() {
  // The empty function only satisfies the compiler. The promise runs its callback at once, so the
  // real `resolve` is in place before it is returned.
  let resolve = (_: unknown) => {}
  const promise = new Promise<unknown>((come) => (resolve = come))
  return { promise, resolve }
}
const template = (id: number) => `dashboard/info/template/${id}`
const content = (path: string) => `dashboard/content/${path}`

test('puts the widgets in order; empty ones are left out, unknown ones keep their place', async () => {
  answer({
    [template(12)]: layout({ name: 'Weather', appSort: 3 }, { name: 'LearningCount' }, null, {
      name: 'CourseGross',
      appSort: 1,
    }),
    [content('studyPersonTime/12')]: { total: 12_345_678 },
    [content('courseTotalCount/12')]: { total: 1234 },
  })
  // Sorted by `appSort`, 1 before 3, with the widget that has none at the end.
  const widgets = await store.dispatch('dashTemplate', 12)
  expect(widgets.map(({ name }) => name)).toEqual(['CourseGross', 'Weather', 'LearningCount'])
  // 'Weather' is an unknown kind and stays in the count, so waiting for 0 would never end.
  await settled(1)
  // Eight digits stay as they are, four are padded to seven. `dashHot` is null because 'HotTopics'
  // was only the layout's own entry.
  expect(state()).toMatchObject({
    dashCountAll: 3,
    dashTextLearn: { total: '12345678' },
    dashTextCoursse: { total: '0001234' },
    dashHot: null,
  })
})

test.each([
  ['no canvas', {}, 0],
  ['only its own entry', layout(), 0],
])('a layout with %s is an empty dashboard', async (_, reply, length) => {
  answer({ [template(1)]: reply })
  expect(await store.dispatch('dashTemplate', 1)).toHaveLength(length)
})

test('rejects a layout that cannot be read', async () => {
  answer({ [template(1)]: { canvas: { containers: '[{' } } })
  await expect(store.dispatch('dashTemplate', 1)).rejects.toThrow('JSON')
})

test('asks by the options of each widget, and captions it by the same', async () => {
  // Each row holds a widget, the path it must ask for and the `moniType` it must end up with.
  // Missing options and an empty record have to give the same defaults.
  const options: [Given, path: string, moniType: unknown][] = [
    [{ name: 'MonthlyLearning' }, 'content/studyTrend/12/1', 1],
    [{ name: 'MonthlyLearning', extraParam: {} }, 'content/studyTrend/12/1', 1],
    [{ name: 'MonthlyLearning', extraParam: { type: '2' } }, 'content/studyTrend/12/2', 2],
    [{ name: 'FansCourse', extraParam: {} }, 'activity/courseHotRank/12/1', '人次'],
    [{ name: 'FansCourse', extraParam: { studyIndex: 2 } }, 'activity/courseHotRank/12/2', '人数'],
    [{ name: 'OrgLoginRank' }, 'login-info/orgLoginData/0/12', '人次'],
    [{ name: 'OrgLoginRank', extraParam: { index: 1 } }, 'login-info/orgLoginData/1/12', '人数'],
  ]
  const asked = answer({ [template(12)]: layout(...options.map(([widget]) => widget)) })
  const widgets = await store.dispatch('dashTemplate', 12)
  await settled()
  // The first request is the one for the layout itself.
  expect(asked.slice(1)).toEqual(options.map(([, path]) => `dashboard/${path}`))
  expect(widgets.map(({ moniType }) => moniType)).toEqual(options.map(([, , type]) => type))
})

test('twins keep their own figures', async () => {
  answer({
    [template(1)]: layout(
      { name: 'MonthlyLearning', extraParam: { type: 1 } },
      { name: 'MonthlyLearning', extraParam: { type: 2 } },
    ),
    [content('studyTrend/1/1')]: [{ time: '01', total: 11 }],
    [content('studyTrend/1/2')]: [{ time: '01', total: 22 }],
  })
  await store.dispatch('dashTemplate', 1)
  await settled()
  // Both widgets commit under the same key, where the later one replaces the earlier. Only `data`
  // on each widget can tell them apart.
  const totals = state().dashTemplate!.map(({ data }) => (data as { total: number }[])[0]!.total)
  expect(totals).toEqual([11, 22])
})

test('what comes for another dashboard changes nothing', async () => {
  const late = later()
  const widget = { name: 'LearningCount' }
  answer({
    [template(1)]: layout(widget),
    [template(5)]: layout(widget),
    // Board 1 gets its figures only when the test says so, by which time board 5 is open and its
    // own request has been refused.
    [content('studyPersonTime/1')]: () => late.promise,
    [content('studyPersonTime/5')]: refused(1, 500),
  })
  await store.dispatch('dashTemplate', 1)
  store.commit('CLEAR_BOARD_DATAS')
  await store.dispatch('dashTemplate', 5)
  await settled()
  late.resolve({ total: 1 })
  // A dropped value leaves no trace to wait for, so the test gives it some time. Were it not
  // dropped, `dashTextLearn` would be filled and `dashCount` would fall to -1.
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(state()).toMatchObject({ dashTextLearn: null, dashCount: 0 })
  expect(state().dashTemplate![0]!.hasFailed).toBe(true)

  answer({ [content('studyPersonTime/5')]: { total: 7 } })
  // Asks again for what failed: the mark goes, the figure comes in, and the count is back at 0.
  await store.dispatch('dashLostFigures', 5)
  expect(state().dashTemplate![0]!.hasFailed).toBe(false)
  expect(state()).toMatchObject({ dashTextLearn: { total: '0000007' }, dashCount: 0 })
})

test('a slow layout does not replace the one that was asked for after it', async () => {
  const late = later()
  answer({ [template(1)]: () => late.promise, [template(5)]: layout() })
  const slow = store.dispatch('dashTemplate', 1)
  await store.dispatch('dashTemplate', 5)
  late.resolve(layout({ name: 'LearningCount' }))
  // The slow action still ends normally; it just must not put its widget into the empty board 5.
  await slow
  expect(state().dashTemplate).toEqual([])
})

describe('figures', () => {
  // Opens a board with this one widget and returns the state once its figures have come or failed.
  async function read(widget: Given, path: string, reply: unknown) {
    answer({ [template(1)]: layout(widget), [`dashboard/${path}`]: reply })
    await store.dispatch('dashTemplate', 1)
    await settled()
    return state()
  }

  test('a ranking keeps twenty rows, and takes names and totals where they are', async () => {
    // These are 26 rows, so the cut to twenty shows. The first four cover a zero beside a real
    // total, an empty name, no total at all and a zero as text.
    const rows = [
      { total: 0, totalVisitors: 7, orgName: 'a' },
      { name: '', memberName: 'b', total: 0 },
      { name: 'c' },
      { name: 'd', total: '0' },
      ...Array.from({ length: 22 }, () => ({ name: 'x', total: 1 })),
    ]
    const { dashRank } = await read(
      { name: 'OrgResourceRank' },
      'content/courseTotalCountRank/1',
      rows,
    )
    expect(dashRank).toHaveLength(20)
    expect((dashRank as object[]).slice(0, 4)).toMatchObject([
      { name: 'a', total: 7 },
      { name: 'b', total: 0 },
      { name: 'c', total: '' },
      { name: 'd', total: '0' },
    ])
  })

  test('durations are whole minutes', async () => {
    const { gensee } = await read({ name: 'Gensee' }, 'activity/genseeStudy/1', {
      averageTime: 150,
    })
    expect(gensee).toMatchObject([{}, {}, { name: '每场平均时长', value: 2 }])
  })

  test('terminals come in the order of the options', async () => {
    // The choices read as 3, 0 and 1. The 0 matches no terminal, and H5 shows 0 because the reply
    // lacks its field.
    const terminal = { 'terminal-3': '3', 'terminal-2': '', 'terminal-1': 1 }
    const widget = { name: 'LoginTerminals', extraParam: { terminal } }
    const { loginTerminal } = await read(widget, 'login-info/terminalInfo/1', { pcVisitors: 4 })
    expect(loginTerminal).toEqual([{ H5: 0 }, { PC: 4 }])
  })

  test('shares count once, and not at all when one of them is missing', async () => {
    // Only the downloads get a reply. The chain breaks before anything is committed, yet the
    // widget is still counted down, or `settled` would not return.
    const { dashShare } = await read({ name: 'Share' }, 'content/courseDownloadCount/1', {
      total: 1,
    })
    expect(dashShare).toBeNull()
  })
})
