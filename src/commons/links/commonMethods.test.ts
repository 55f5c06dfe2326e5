/*
 * Checks what becomes of a link's address: an opened object, a call of the caller's fallback, or
 * nothing. A stub router and store go to `setVm`, `filterRouterPath` pushes home at once, and fake
 * timers then run the second it waits before it looks at session, route and address. The last test
 * reads single query parameters.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { filterRouterPath, getQueryString, getQueryStringByUrl } from './commonMethods'
import { HttpFailure } from '../network/http'
import { setVm } from '../session/setVm'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const LINK = { isByLink: true }

describe('a link after sign-in', () => {
  const push = vi.fn<(path: string) => Promise<void>>()
  const dispatch = vi.fn<(name: string, payload: unknown) => Promise<void>>()
  // The dispatch fails here, by default with a plain error, which must not lead to the fallback.
  // All timers have run before `fallback` is returned.
  const open = async (url: string, failure = new Error('no such course')) => {
    const fallback = vi.fn<() => void>()
    push.mockReset().mockResolvedValue()
    dispatch.mockReset().mockRejectedValue(failure)
    const $store = { dispatch, state: { login: { isLogin: true } } }
    const $router = { push, currentRoute: { value: { path: '/home' } } }
    setVm({ $router, $store } as unknown as Parameters<typeof setVm>[0])
    filterRouterPath({ url }, fallback)
    expect(push).toHaveBeenCalledExactlyOnceWith('/home')
    await vi.runAllTimersAsync()
    return fallback
  }

  // The path is cut at the first "?" or "&", so nothing of the query gets into the id. In `c1/0/1`
  // the type 0 is dropped and the 1 becomes `isRequired`; in `r1/0` the id is the segment before
  // the last. An encoded slash stays encoded.
  test.each([
    ['/study/course/detail/c1?from=x/y', 'validateCourseInfo', { courseId: 'c1', ...LINK }],
    ['/study/course/detail/c1&from=dd', 'validateCourseInfo', { courseId: 'c1', ...LINK }],
    [
      '/study/course/detail/c1/0/1',
      'validateCourseInfo',
      { courseId: 'c1', isRequired: 1, ...LINK },
    ],
    [
      '/activity/research/r1/0',
      'research_activity_access',
      { researchQuestionaryId: 'r1', ...LINK },
    ],
    ['/study/course/detail/a%2F..%2Fb', 'validateCourseInfo', { courseId: 'a%2F..%2Fb', ...LINK }],
  ])('%s', async (url, action, payload) => {
    expect(await open(url)).not.toHaveBeenCalled()
    expect(dispatch).toHaveBeenCalledExactlyOnceWith(action, payload)
  })

  // No entry fits the first five; `answer`, for one, is excluded although it ends in `/0`. The
  // last two do fit the course entry, so there it is the id `..`, plain or encoded, that must
  // count as none.
  test.each([
    '/news/detail/5',
    '/activity/research/list?from=x',
    '/activity/research/detail/r1/class-2',
    '/activity/research/answer/record-1/0',
    '/activity/exam/answer-paper/e1',
    '/study/course/detail/..',
    '/study/course/detail/%2e%2e',
  ])('%s is left to the caller', async (url) => {
    expect(await open(url)).toHaveBeenCalledOnce()
    expect(dispatch).not.toHaveBeenCalled()
  })

  // `asked` is the number of dispatches expected. With 0 the fallback gets the address; with 1 the
  // session ends during the dispatch, and the address is committed with its `/0/1` for after the
  // sign-in.
  test.each([
    ['before', 0],
    ['while the course is asked for', 1],
  ])('whose session ends %s is left whole to the sign-in', async (_, asked) => {
    const login = { isLogin: asked > 0 }
    const commit = vi.fn<(name: string, path: string) => void>()
    const $router = { push, currentRoute: { value: { path: '/home' } } }
    setVm({ $router, $store: { dispatch, commit, state: { login } }, global: {} } as never)
    push.mockReset().mockResolvedValue()
    dispatch.mockReset().mockImplementation(async () => void (login.isLogin = false))
    const fallback = vi.fn<() => void>()
    const url = '/study/course/detail/c1/0/1'
    filterRouterPath({ url }, fallback)
    await vi.runAllTimersAsync()
    expect(dispatch).toHaveBeenCalledTimes(asked)
    expect(fallback).toHaveBeenCalledTimes(1 - asked)
    expect(commit.mock.calls).toEqual(asked ? [['CHANGE_AFTER_ROUTER_PATH', url]] : [])
  })

  // A refusal has already been told by the action, so a second attempt through the fallback would
  // add nothing.
  test.each([
    ['got lost', new HttpFailure(0), 1],
    ['was a refusal', new HttpFailure(500, { errorCode: 40205 }), 0],
  ])('whose answer %s leaves it to the screen: %s', async (_, failure, times) => {
    const fallback = await open('/study/course/detail/c1', failure)
    expect(fallback).toHaveBeenCalledTimes(times)
  })

  test('waits until home is there, or the object would open under it', async () => {
    let arrive = () => {}
    const $store = { dispatch, state: { login: { isLogin: true } } }
    const $router = { push, currentRoute: { value: { path: '/home' } } }
    setVm({ $router, $store } as unknown as Parameters<typeof setVm>[0])
    push.mockReset().mockReturnValue(new Promise((resolve) => (arrive = resolve)))
    dispatch.mockReset().mockResolvedValue()
    filterRouterPath({ url: '/study/course/detail/c1' }, () => {})
    await vi.runAllTimersAsync()
    expect(dispatch).not.toHaveBeenCalled()
    arrive()
    await vi.runAllTimersAsync()
    expect(dispatch).toHaveBeenCalledOnce()
  })

  // This address has no entry and would reach the fallback, so its silence proves that the route
  // is checked first.
  test('leads nobody away who has gone on from home meanwhile', async () => {
    const $router = { push, currentRoute: { value: { path: '/news/1' } } }
    const $store = { state: { login: { isLogin: true } } }
    setVm({ $router, $store } as unknown as Parameters<typeof setVm>[0])
    push.mockReset().mockResolvedValue()
    const fallback = vi.fn<() => void>()
    filterRouterPath({ url: '/news/detail/5' }, fallback)
    await vi.runAllTimersAsync()
    expect(fallback).not.toHaveBeenCalled()
  })
})

// `id` is null because `xid` is no match and `id=5` stands behind the "#". Only the first slash of
// `/a/b` is removed, and what can't be decoded comes back as it is.
test('query parameters', () => {
  history.replaceState(null, '', '?xid=1&path=%2Fa%2Fb&bad=%E4%#/r?id=5')
  expect(getQueryString('path')).toBe('a/b')
  expect(getQueryString('id')).toBeNull()
  expect(getQueryString('bad')).toBe('%E4%')
  expect(getQueryStringByUrl('name', 'https://a.example.com/?id=1&name=%E8%AF%BE#top')).toBe('课')
})
