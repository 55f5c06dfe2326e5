/*
 * Runs the real store with canned back-end replies and checks what signing in leaves behind: the
 * cookie, the router calls and the start picture's entry in storage. The tests of getSettingAction
 * first hand store and router to setVm, because the action finds its router through rootVm, and
 * they replace push and replace by spies so that nothing really navigates. Store and router are
 * shared by the whole file, so state that one test sets is still there for the next.
 */
import { expect, test, vi } from 'vitest'
import { answer } from '../../../tests/backEnd'
import { openWithState, waitHere } from '@/commons/links/vouched'
import { rootVm, setVm } from '@/commons/session/setVm'
import router from '@/start/routes'
import { store } from '../store'

// The reply may carry the number of days as text, hence both forms; USER_SIGNIN turns either into
// a number.
test.each([7, '7'])('a session that lasts for %j days begins', (expire) => {
  const session = { expire: expire as number, tokenType: 'Bearer', accessToken: 'a1' }
  store.commit('USER_SIGNIN', session)
  expect(document.cookie).toContain('Bearer__a1')
  // Ends the session again, as the next tests use the same store.
  store.commit('USER_SIGNOUT')
})

test('a sign-in that is asked to lead to itself leads home', async () => {
  setVm({ $store: store, $router: router })
  answer({ 'system/setting': () => ({ currentUser: { id: '7' } }) })
  const push = vi.spyOn(router, 'push').mockResolvedValue(undefined)
  const replace = vi.spyOn(router, 'replace').mockResolvedValue(undefined)
  // A loginPath that is itself a sign-in screen is skipped by openFirstScreen, which would
  // otherwise open it right after signing in.
  await store.dispatch('getSettingAction', { login_method: '', loginPath: '/login' })
  expect(replace).toHaveBeenCalledWith('/home')
  expect(push).not.toHaveBeenCalled()
})

test('a page opens after a sign-in on the way with what was vouched for', async () => {
  setVm({ $store: store, $router: router })
  answer({ 'system/setting': () => ({ currentUser: { id: '7' } }) })
  const push = vi.spyOn(router, 'push').mockResolvedValue(undefined)
  vi.spyOn(router, 'replace').mockResolvedValue(undefined)
  const params = { address: 'https://fair.example.com' }
  const page = { name: 'jumpOut-address', params, state: { vouchedFor: params.address } }
  router.currentRoute.value = { ...router.currentRoute.value, path: '/home' }
  void openWithState(page)
  store.commit('CHANGE_AFTER_ROUTER_PATH', router.resolve(page).fullPath)
  // Forgets what was pushed before the sign-in, so that the list below holds only what the sign-in
  // itself led to.
  push.mockClear()
  await store.dispatch('getSettingAction', { login_method: '', loginPath: '' })
  // The second push must be the route object and not its full path, since a path text would lose
  // the `state` with what was vouched for.
  await vi.waitFor(() => expect(push.mock.calls).toEqual([['/home'], [page]]))
})

// The rows build on each other: the second has the same input as the first and yet expects no
// push, so they can't be reordered or run singly.
test.each([
  ['7', '/form', ['/home', '/form']],
  ['7', '/form', []],
  ['8', '/other', []],
])('member %s signs in where a session ended on %s, and is led on to %j', async (id, path, led) => {
  setVm({ $store: store, $router: router })
  rootVm.global.currentUser = { id: '7' }
  answer({ 'system/setting': () => ({ currentUser: { id } }) })
  const push = vi.spyOn(router, 'push').mockResolvedValue(undefined)
  const replace = vi.spyOn(router, 'replace').mockResolvedValue(undefined)
  router.currentRoute.value = { ...router.currentRoute.value, path: '/home', fullPath: path }
  waitHere()
  await store.dispatch('getSettingAction', { login_method: '', loginPath: '' })
  expect(replace.mock.calls).toEqual([['/home']])
  await vi.waitFor(() => expect(push.mock.calls.flat()).toEqual(led), 3000)
})

test('a live session that a visitor came from can be asked for again where its answer got lost', async () => {
  setVm({ $store: store, $router: router })
  store.state.login.isLogin = true
  answer({
    'system/setting': () => ({ currentUser: { id: '7' } }),
    'course-study/gensee-student/simple-detail/l1': () =>
      Promise.reject(new TypeError('the line broke')),
  })
  const push = vi.spyOn(router, 'push').mockResolvedValue(undefined)
  vi.spyOn(router, 'replace').mockResolvedValue(undefined)
  // Without `entered` in the record, openFirstScreen hands it to goBackPageLogger and returns
  // before it looks at any other target.
  sessionStorage.setItem('goBackPageLogger', JSON.stringify({ page: 0, params: { id: 'l1' } }))
  await store.dispatch('getSettingAction', { login_method: '', loginPath: '' })
  expect(push.mock.calls).toEqual([['/activity/gensee/l1']])
})

test('a browser has no start picture to wait behind', async () => {
  answer({
    'system/advertisement-config/get-by-type': { id: '1' },
    'system/advertisement-config-image': [{ imagePath: '/files/poster.png' }],
  })
  // An old path is put there first: had the action failed on its way, its catch would have left
  // this one standing.
  localStorage.setItem('start_img', '/files/poster.png')
  await store.dispatch('sysSaveStartImg')
  expect(localStorage.getItem('start_img')).toBe('')
})
