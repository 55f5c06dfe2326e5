/*
 * Tests the download queue through the real store, with only the download manager replaced by
 * mocks. Before each test a queue is written to localStorage and loaded from there, and the tests
 * then commit or dispatch and compare the keys, states and owners that result. The store is shared
 * between tests, so the reload is what gives each one a known queue.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { type DownloadInfo, type DownloadKind, getDBDownloadInfo } from '@/commons/download/queue'
import { rootVm, setVm } from '@/commons/session/setVm'
import { answer } from '../../../tests/backEnd'
import { store } from '../store'

/**
 * vi.mock is moved above the imports, so the mocks its factory uses have to be created by
 * vi.hoisted to exist by then.
 */
const { forget, enqueue } = vi.hoisted(() => ({ forget: vi.fn(), enqueue: vi.fn() }))
vi.mock('@/commons/download/downloadManager', () => ({ forget, startDownload: enqueue }))

/**
 * Builds an entry under its key of type, parent and child: course, 1 and a give "course1a".
 */
const task = (type: DownloadKind, parentId: string, childId: string, status = 11) =>
  [`${type}${parentId}${childId}`, { type, parentId, childId, status } as DownloadInfo] as const

const keys = () => Object.keys(store.state.download.downloadListInfo)

beforeEach(() => {
  forget.mockClear()
  setVm({ $store: store, $router: {} as never })
  const queue = [
    task('course', '1', 'a', 10),
    task('course', '1', 'b', 12),
    task('course', '12', 'c'),
    task('course', '', 'd'),
    task('knowledge', '1', 'a'),
  ]
  // The null entry "x" must be dropped on loading, which leaves five tasks.
  localStorage.setItem('downloadInfo', JSON.stringify(Object.fromEntries([...queue, ['x', null]])))
  getDBDownloadInfo()
})

test.each([
  [
    'one section takes its course',
    ['course12c'],
    ['course1a', 'course1b', 'coursed', 'knowledge1a'],
  ],
  ['a whole course', ['course1'], ['course12c', 'coursed', 'knowledge1a']],
  ['a single file', ['knowledge1a'], ['course1a', 'course1b', 'course12c', 'coursed']],
  [
    'what is not there',
    ['course7', 'subject1a'],
    ['course1a', 'course1b', 'course12c', 'coursed', 'knowledge1a'],
  ],
])('deleting %s', async (_, selected, expected) => {
  // "course12c" takes all of course 12, while "course1" must match the parent id exactly and so
  // leaves course 12 alone.
  for (const key of selected) store.commit('ADD_DELETE_INFO', key)
  store.commit('REMOVE_ALL_INFO')
  expect(keys()).toEqual(expected)
  expect(Object.keys(JSON.parse(localStorage.getItem('downloadInfo')!))).toEqual(expected)
  // The manager is imported dynamically after the commit, hence the wait. It forgets each removed
  // task once: three keys left of five mean two calls.
  await vi.waitFor(() => expect(forget).toHaveBeenCalledTimes(5 - expected.length))
})

test('after a restart or a reset of the store the queue is there, and nothing is under way', () => {
  const states = () => Object.values(store.state.download.downloadListInfo).map((one) => one.status)
  // The first task was stored as 10, under way, and comes back as 11, waiting; the finished 12
  // stays.
  expect(states()).toEqual([11, 12, 11, 11, 11])
  store.commit('REPLACE_STATE')
  expect(states()).toEqual([11, 12, 11, 11, 11])
})

test('a file that was asked for before it is known who is here belongs to that member', async () => {
  store.state.login.isLogin = true
  delete rootVm.global.currentUser
  answer({ 'system/setting': { currentUser: { id: 'm1' } } })
  await store.dispatch('startDownload', { downSection: { id: '1', url: 'a.pdf' }, type: 'course' })
  expect(enqueue).toHaveBeenCalledWith(expect.objectContaining({ userId: 'm1' }))
})

// Ids match whether stored as number or string, and the file of member 18 stays out.
test.each([
  [17, '17'],
  ['17', 17],
])('what member %j has downloaded is there once the back end writes %j', (before, id) => {
  const [[key, file], [other, others]] = [task('course', '1', 'a', 12), task('course', '2', 'b')]
  const queue = { [key]: { ...file, userId: before }, [other]: { ...others, userId: 18 } }
  localStorage.setItem('downloadInfo', JSON.stringify(queue))
  store.state.login.isLogin = true
  rootVm.global.currentUser = { id } as never
  getDBDownloadInfo()
  expect(keys()).toEqual([key])
})
