/*
 * Dispatches actions of the home store against replies stubbed by path, and checks what comes out
 * at the edges: routes pushed, dialogs, plugin calls, store state and the device's storage. A test
 * calls answer with its replies before it dispatches, since the requests start with the dispatch.
 * The plugin and dialog functions are mocks, so a test can hold a dialog open or speak in the
 * device's place. Router and store are shared by the tests; the hooks clear the recorded calls and
 * the store in between.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { type BoxAnswer, messageBox, toastFailure } from '@/commons/screen/feedback'
import { startPlugin } from '@/commons/plugin/plugins'
import { configureHttp } from '@/commons/network/http'
import { setVm } from '@/commons/session/setVm'
import { loadTexts } from '@/i18n'
import { interceptor } from '@/start/interceptor'
import { answer, refused } from '../../../tests/backEnd'
import { store } from '../store'

vi.mock('@/commons/plugin/plugins', () => ({ startPlugin: vi.fn() }))
vi.mock('@/commons/screen/feedback', async (load) => ({
  ...(await load<object>()),
  messageBox: vi.fn(),
  toast: vi.fn(),
  toastFailure: vi.fn(),
}))
// What it keeps on the device is tested beside it.
vi.mock('../sentOnce', () => ({
  // Posts straight away under request id 1, so a dispatch here reaches its request without
  // anything kept from before.
  sentOnce: ({ post }: { post: (requestId: string) => unknown }) => post('1'),
}))

const router = {
  options: { history: { state: { back: '/home' } } },
  push: vi.fn<(to: unknown) => Promise<void>>(),
  replace: vi.fn<(to: unknown) => Promise<void>>(),
  back: vi.fn<() => void>(),
  currentRoute: { value: { name: 'feedBack', path: '/feedBack' } },
}
const home = () => store.state.home

// On a busy machine they take longer than a test waits for a message.
beforeAll(() => loadTexts())

beforeEach(() => {
  // The tests compare whole call lists, as with push.mock.calls, so a call left from the row
  // before would fail the next one.
  vi.resetAllMocks()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  setVm({ $store: store, $router: router as never })
  store.commit('REPLACE_STATE')
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

describe('a live session', () => {
  const ready = 'course-study/gensee-student/simple-detail/g1'
  const access = 'course-study/gensee-student/access'

  // With supplyType 2 the path is genseeQN and the query carries uid and lecturer flag; without it
  // the query stays empty. In the second row the entry's false wins over the reply's true.
  test.each([
    [{ supplyType: 2, uid: 'u', isLecturer: true }, {}, '/activity/genseeQN/g1', 'u', 'true'],
    [
      { supplyType: 2, uid: 'u', isLecturer: true },
      { isLecturer: false },
      '/activity/genseeQN/g1',
      'u',
      'false',
    ],
    [{ uid: 'u' }, { spectatorUId: 'mine' }, '/activity/gensee/g1', undefined, undefined],
  ])('%j entered with %j', async (reply, entry, path, uid, isLecturer) => {
    answer({ [ready]: { genseeStatus: 3 }, [access]: reply })
    await store.dispatch('goGenseeInspect', { id: 'g1', ...entry })
    const query = uid ? { uid, playTerminal: 0, isLecturer, shareFrom: '' } : {}
    expect(router.push.mock.calls).toEqual([[{ path, query }]])
    expect(store.state.ask.loading).toBe(false)
  })

  test('a member whom it keeps out comes in by its key, as a guest', async () => {
    store.commit('USER_SIGNIN', { expire: 7, tokenType: 'Bearer', accessToken: 'a__b' })
    configureHttp({ intercept: interceptor })
    answer({ [ready]: { genseeStatus: 3 }, [access]: { supplyType: 2 } })
    const fetched = vi.spyOn(window, 'fetch')
    await store.dispatch('goGenseeInspect', { id: 'g1', spectatorUId: 'guest-1' })
    const sessions = fetched.mock.calls.map(([, request]) =>
      (request!.headers as Headers).get('Authorization'),
    )
    // The first request carries the token, type and value joined by two underscores; the second
    // goes out without the header although the member is signed in.
    expect(sessions).toEqual(['Bearer__a__b', null])
    // The interceptor set above outlasts the test, so one that merely passes requests on takes its
    // place.
    configureHttp({ intercept: (request, send) => send(request) })
  })

  // Status 1 and 4 end the entry before access is asked for, hence no reply for it; code 40212 has
  // a message of its own, 99999 gets the general one.
  test.each([
    [{ [ready]: { genseeStatus: 1 } }, '直播创建中'],
    [{ [ready]: { genseeStatus: 4 } }, '直播创建失败'],
    [{ [ready]: { genseeStatus: 3 }, [access]: refused(40212) }, '积分不足'],
    [{ [ready]: { genseeStatus: 3 }, [access]: refused(99999) }, '加载失败'],
  ])('%j opens no room, and rejects once the reason is read', async (answers, message) => {
    // Takes over the resolve of the mocked dialog, so the test decides when the member closes it.
    // Until then the action has to stay pending.
    let read = (_: BoxAnswer) => {}
    vi.mocked(messageBox).mockReturnValue(new Promise((resolve) => (read = resolve)))
    answer(answers)
    const settled = vi.fn<() => void>()
    const entered = store.dispatch('goGenseeInspect', { id: 'g1' }).catch(settled)
    await vi.waitFor(() =>
      expect(messageBox).toHaveBeenCalledWith(expect.objectContaining({ message })),
    )
    expect(settled).not.toHaveBeenCalled()
    read('confirm')
    await entered
    expect(settled).toHaveBeenCalled()
    expect(router.push).not.toHaveBeenCalled()
  })

  test.each([{ uid: 'u' }, refused(40212)])(
    'an answer of %j finds nobody any more',
    async (late) => {
      const { currentRoute } = router
      // The route changes while the access reply is being made, so the action finds another page
      // current when the answer reaches it.
      const goesOn = () => {
        router.currentRoute = { value: { name: 'news', path: '/news' } }
        return late
      }
      answer({ [ready]: { genseeStatus: 3 }, [access]: goesOn })
      await expect(store.dispatch('goGenseeInspect', { id: 'g1' })).rejects.toThrow(
        'the member has gone on',
      )
      expect([...router.push.mock.calls, ...vi.mocked(messageBox).mock.calls]).toEqual([])
      router.currentRoute = currentRoute
    },
  )
})

describe('the first sign-in', () => {
  const currentUser = { id: 'm1', initSetting: 0, rootOrganization: { id: 'o1' } }
  const done = () => {
    const record = home().homeUserFirstDatas
    return record !== 1 && record.currentUser?.initSetting === 1
  }
  beforeEach(() => {
    vi.useFakeTimers()
    // A copy, because initSetting becomes 1 in the store and the fixture has to start from 0 in
    // the next test.
    store.commit('HOME_SET_USER_FIRST_DATAS', { currentUser: { ...currentUser } })
  })

  test('its popup closes after a second, whatever becomes of the password rule', async () => {
    // The password rule has no reply here, and the popup still closes: open at 900 ms, closed by
    // 1100 ms.
    answer({ 'human/member/init-setting': {} })
    await store.dispatch('setFirst', 'm1')
    await vi.advanceTimersByTimeAsync(900)
    expect(done()).toBe(false)
    await vi.advanceTimersByTimeAsync(200)
    await vi.waitFor(() => expect(done()).toBe(true))
  })

  test('its popup stays while the server knows nothing of it', async () => {
    answer({ 'human/member/init-setting': refused(1, 500) })
    await expect(store.dispatch('setFirst', 'm1')).rejects.toThrow('500')
    await vi.advanceTimersByTimeAsync(5000)
    expect(done()).toBe(false)
    expect(store.state.ask.loading).toBe(false)
    expect(toastFailure).toHaveBeenCalledWith(expect.anything(), '保存失败！')
  })
})

test.each([
  [{ fullName: '林晓', organization: { name: '市场部' } }, '林晓-市场部'],
  // What a sign-out leaves.
  [{ id: 'm1' }, ''],
])('the rule against screenshots reaches the device, with the name of %j', async (...given) => {
  const [currentUser, defaultText] = given
  // The member's name comes from this cache, not from the store, so it has to be written before
  // the dispatch.
  localStorage.setItem('localStorage_cache_user_data', JSON.stringify({ currentUser }))
  const value = JSON.stringify({ enablePrevent: '1', appscreen: 0, watermarkText: 'W' })
  answer({ 'system/rule-config/getkey': { value } })
  await store.dispatch('getSettingConfig', { id: 'o1' })
  await vi.waitFor(() =>
    expect(startPlugin).toHaveBeenCalledWith('setWaterMask', expect.anything()),
  )
  const calls = Object.fromEntries(vi.mocked(startPlugin).mock.calls as [string, object][])
  expect(calls.enablePrevent).toEqual({ androidParams: [false] })
  const { androidParams } = calls.setWaterMask as { androidParams: [string, string] }
  expect(JSON.parse(androidParams[0])).toMatchObject({ text: 'W', defaultText })
  expect(localStorage.getItem('COURSE_WATERMAKING')).toBe(value)
})

test('the wake phrase opens the voice search; speech goes to who asked for it', async () => {
  const heard = vi.fn<(answer: unknown) => void>()
  await store.dispatch('voiceAsBusiness', { params: 'startWakeup', resolve: heard })
  const [, options] = vi.mocked(startPlugin).mock.calls[0]! as unknown as [
    string,
    { iosSuc: (text: string) => void },
  ]
  // An empty wake message is dropped: it neither reaches the caller nor opens the search. The
  // speech after it resolves the request, and the wake message with text leads to the search page.
  options.iosSuc('{"type":"wp","data":{"content":""}}')
  options.iosSuc('{"type":"asr","data":{"content":"安全"}}')
  expect(heard).toHaveBeenCalledExactlyOnceWith({ type: 'asr', data: { content: '安全' } })
  expect(router.push).not.toHaveBeenCalled()
  options.iosSuc('{"type":"wp","data":{"content":"小青"}}')
  await vi.waitFor(() =>
    expect(router.push).toHaveBeenCalledWith(
      expect.objectContaining({ path: '/fullSearch/all', query: { id: '2', isAwaken: '1' } }),
    ),
  )
})
