/*
 * Drives the interceptor with a fake transport and checks what goes out and what a reply does to
 * the session. Most tests sign a member in, let the transport answer or fail, and look at the
 * headers, the store, the storage and the router. Some change the session while a request is under
 * way, because the interceptor compares the token from before the sending with the one after it.
 * The last two tables check the address helpers alone.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import router from './routes'
import { allScreens } from '@/commons/links/allScreens'
import { store } from '@/store/store'
import {
  HttpFailure,
  type HttpRequest,
  LateAnswer,
  type Reply,
  SessionOver,
} from '@/commons/network/http'
import { interceptor } from './interceptor'
import { collapseSlashes, switchedSite } from '@/commons/addresses/switchedSite'
import { noteNewSession } from '@/commons/session/newSession'
import { setVm } from '@/commons/session/setVm'
import { decrypt } from '@/commons/network/crypto'

await allScreens()

/**
 * The mock factory below is moved above the imports, so what it uses has to be hoisted with it.
 */
const box = vi.hoisted(() => vi.fn())
vi.mock('@/commons/screen/feedback', async (original) => ({
  ...(await original<object>()),
  messageBox: box,
}))

/**
 * Takes the place of the `send` that the interceptor receives, so its calls show each request as
 * it would leave.
 */
const sent = vi.fn<(request: HttpRequest) => Promise<Reply>>()
const ask = (request: Partial<HttpRequest>) =>
  interceptor({ method: 'GET', url: 'api/v1/thing', ...request }, sent)

beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  store.commit('CHANGE_AFTER_ROUTER_PATH', '')
  setVm({ $store: store, $router: router })
  // The stub doesn't navigate: the current route stays where a test puts it, and only the call can
  // be checked.
  vi.spyOn(router, 'replace').mockResolvedValue(undefined)
  router.currentRoute.value = router.resolve('/home') as typeof router.currentRoute.value
  // The token contains the same double underscore that joins it to its type, so the header must
  // keep all of 'Bearer__a__b=='.
  store.commit('USER_SIGNIN', { expire: 7, tokenType: 'Bearer', accessToken: 'a__b==' })
  sent.mockReset().mockResolvedValue({ status: 200, ok: true, body: {} })
})

test('the session goes with a request, but not to the address that opens one', async () => {
  await ask({})
  expect(sent.mock.lastCall![0].headers).toEqual({ Authorization: 'Bearer__a__b==' })
  await ask({ url: 'api/v1/auth' })
  expect(sent.mock.lastCall![0].headers).toBeUndefined()
})

test('the session goes to no other site, and their refusal does not end it', async () => {
  // A foreign address is sent before the interceptor's try block, so this 401 reaches the caller
  // unchanged and signs nobody out.
  sent.mockRejectedValue(new HttpFailure(401))
  await expect(ask({ url: 'https://actions.example/assistant-action' })).rejects.toMatchObject({
    status: 401,
  })
  expect(sent.mock.lastCall![0].headers).toBeUndefined()
  expect(store.state.login.isLogin).toBe(true)
})

// The marker `encrypt` is dropped. An empty string and false come through as they are, while the
// number 999 is deciphered as the text '999'. The caller's body must stay plain, because a retry
// runs the interceptor on the original request and would otherwise encipher it twice.
test('fields marked for the cipher travel enciphered, and a retry starts from the plain ones', async () => {
  const body = { encrypt: true, username: '林晓', client_id: 999, captcha: '', flag: false }
  await ask({ method: 'POST', body })
  const { username, client_id, ...plain } = sent.mock.lastCall![0].body as Record<string, string>
  expect(plain).toEqual({ captcha: '', flag: false })
  expect([decrypt(username!), decrypt(client_id!)]).toEqual(['林晓', '999'])
  expect(body).toMatchObject({ encrypt: true, username: '林晓' })
})

// One code is text and the other a number, as the interceptor compares them as text.
test.each(['90901', 90902])(
  'a sign-in elsewhere (%s) ends the session with one box',
  async (code) => {
    sent.mockRejectedValue(new HttpFailure(401, { errorCode: code, message: 'x' }))
    // Both requests fail with the same token. The first signs out at once; the second then finds
    // the token changed and rejects with SessionOver, without opening another box.
    const failures = await Promise.allSettled([ask({}), ask({})])
    expect(failures[0]).toMatchObject({ reason: { status: 401, body: {} } })
    expect(box).toHaveBeenCalledOnce()
    expect(store.state.login.isLogin).toBe(false)
    expect(store.state.exam.examStatus).toBe(2)
    expect(JSON.parse(sessionStorage.getItem('multiport')!)).toEqual({
      state: String(code),
      isout: true,
    })
  },
)

// '/home' is open to visitors, so nothing is kept for after the sign-in. The two live sessions are
// open as well, but are kept by their names, since the member was watching as one.
test.each([
  ['/home', ''],
  ['/study/course/detail/7?a=1', '/study/course/detail/7?a=1'],
  ['/activity/gensee-share/7?genseeflag=1', '/activity/gensee-share/7?genseeflag=1'],
  ['/activity/genseeQN/7', '/activity/genseeQN/7'],
])('any other 401 opens the sign-in without a word: on %s it keeps "%s"', async (here, kept) => {
  router.currentRoute.value = router.resolve(here) as typeof router.currentRoute.value
  sent.mockRejectedValue(new HttpFailure(401, { errorCode: 90130 }))
  await expect(ask({})).rejects.toMatchObject({ body: { errorCode: 90130 } })
  expect(router.replace).toHaveBeenCalledWith('/login')
  expect(store.state.login.afterRouterPath).toBe(kept)
  expect(box).not.toHaveBeenCalled()
})

const unknown = () => new HttpFailure(401, { errorCode: 90130 })

test('a request goes again while its session is new, as the same', async () => {
  noteNewSession()
  sent.mockRejectedValueOnce(unknown())
  await ask({ method: 'POST', body: { text: 'a' } })
  // The retry starts again from the original request and adds the same header, so both calls must
  // be equal.
  const [first, again] = sent.mock.calls
  expect(again).toEqual(first)
  expect(store.state.login.isLogin).toBe(true)
})

// The code would normally end the session with a box. The changed token is checked earlier, so the
// new session survives.
test('a late 401 of an earlier session leaves the new one alone', async () => {
  sent.mockImplementation(async () => {
    store.commit('USER_SIGNIN', { expire: 7, tokenType: 'Bearer', accessToken: 'new' })
    throw new HttpFailure(401, { errorCode: 90901 })
  })
  await expect(ask({})).rejects.toBeInstanceOf(HttpFailure)
  expect(store.state.login.authorization).toBe('Bearer__new')
})

// Even a successful reply is withheld when the token has changed during the sending.
test.each(['GET', 'POST'] as const)(
  'an answer to %s that was asked for an earlier member never arrives',
  async (method) => {
    sent.mockImplementation(async () => {
      store.commit('USER_SIGNIN', { expire: 7, tokenType: 'Bearer', accessToken: 'new' })
      return { status: 200, ok: true, body: {} }
    })
    await expect(ask({ method })).rejects.toBeInstanceOf(LateAnswer)
  },
)

test('a session that ended leaves that of another tab alone', async () => {
  const reload = vi.spyOn(window.location, 'reload').mockImplementation(() => {})
  // Only the stored token changes, as if another tab had signed in; this page still holds its own.
  // Signing out here would wipe the other tab's session, so the page reloads instead.
  localStorage.setItem('save_cookie', 'authorization=Bearer__other')
  sent.mockRejectedValue(new HttpFailure(401, { errorCode: 90130 }))
  await expect(ask({})).rejects.toMatchObject({ status: 401 })
  expect(localStorage.getItem('save_cookie')).toBe('authorization=Bearer__other')
  // The interceptor's module remembers that it has begun a reload, so later tests in this file
  // can't expect another one.
  expect(reload).toHaveBeenCalledOnce()
})

test.each([
  [
    'signs in here',
    () => store.commit('USER_SIGNIN', { expire: 7, tokenType: 'Bearer', accessToken: 'new' }),
  ],
  [
    'signs in in another tab',
    () => localStorage.setItem('save_cookie', 'authorization=Bearer__other'),
  ],
  ['signs out', () => store.commit('USER_SIGNOUT')],
])('nothing goes again for a member after whom somebody %s', async (_, changes) => {
  vi.spyOn(window.location, 'reload').mockImplementation(() => {})
  noteNewSession()
  sent.mockRejectedValueOnce(unknown())
  const answer = ask({ method: 'POST' })
  // The change has to fall into the pause between the first sending and the retry, so the test
  // waits until the request has gone out.
  await vi.waitFor(() => expect(sent).toHaveBeenCalled())
  changes()
  // Even a session that counts as new once more must not bring the old request back.
  noteNewSession()
  await expect(answer).rejects.toBeInstanceOf(SessionOver)
  expect(sent).toHaveBeenCalledOnce()
})

// With neither a token nor a sign-in there is no session to end, so the failure is passed on as it
// came.
test('a 401 leaves a visitor on the open screen', async () => {
  store.commit('USER_SIGNOUT')
  sent.mockRejectedValue(new HttpFailure(401))
  await expect(ask({})).rejects.toMatchObject({ status: 401 })
  expect(router.replace).not.toHaveBeenCalled()
})

// Slashes are collapsed in the path alone: the pair after the scheme and those within the query
// stay.
test.each([
  ['https://h//api//v1/x?to=https://a//b', 'https://h/api/v1/x?to=https://a//b'],
  ['api/v1//x', 'api/v1/x'],
])('doubled slashes of %s', (url, clean) => expect(collapseSlashes(url)).toBe(clean))

// Just the site changes, while path and query stay, even with an '@' in the query. The relative
// address gets a doubled slash, which the interceptor collapses afterwards.
test.each([
  ['https://learn.example.com/api/v1/x', 'https://own.example/api/v1/x'],
  [
    'https://Learn.example.com/oauth/api/v1/x?a=b@c.com',
    'https://own.example/oauth/api/v1/x?a=b@c.com',
  ],
  ['https://actions.example/assistant', 'https://actions.example/assistant'],
  ['api/v1/x', 'https://own.example//api/v1/x'],
  ['https://h/api/v1/cloud-center/company', 'https://h/api/v1/cloud-center/company'],
])('on a switched site %s becomes %s', (url, switched) => {
  window._app_url_temp_root = 'https://own.example'
  localStorage.setItem('_app_url_temp_changeCompanyName', '1')
  expect(switchedSite(url)).toBe(switched)
  // The switch counts only with the value '1'; with 'true' the address stays as it was.
  localStorage.setItem('_app_url_temp_changeCompanyName', 'true')
  expect(switchedSite(url)).toBe(url)
})
