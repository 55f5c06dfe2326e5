/*
 * Calls the navigation guard directly on resolved addresses, without navigating, and checks its
 * answer: true lets the screen open, an object redirects. The real routes and the shared store
 * take part, so each test starts from the same state: a guest in a tab that has passed the
 * pre-start screen. The last table checks apart from that how a scanned link is rewritten.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { guard } from './guard'
import { qrScanAddress } from '@/commons/links/qrScanAddress'
import router from './routes'
import { allScreens } from '@/commons/links/allScreens'
import { setVm } from '@/commons/session/setVm'
import { store } from '../store/store'

await allScreens()

const go = (path: string) => guard(router.resolve(path) as never)

beforeEach(() => {
  sessionStorage.clear()
  // Without this mark the guard would answer '/prestart' to nearly every address, and no later
  // rule would be reached.
  sessionStorage.setItem('prestart', 'true')
  store.state.login.isLogin = false
})

test('the first navigation of a tab goes to the pre-start screen, the next where it was sent', () => {
  sessionStorage.clear()
  expect(go('/qrScan?autoPath=x')).toMatchObject({ path: '/prestart' })
  expect(sessionStorage.getItem('startTarget')).toBe('/qrScan?autoPath=x')
  expect(go('/qrScan?autoPath=x')).toBe(true)
})

test.each([
  ['/startAD', false, '/home'],
  ['/guide', false, '/home'],
  ['/login', false, '/login'],
  ['/login', true, '/home'],
  ['/login?loginPath=/a', true, '/login?loginPath=/a'],
])('a run that begins at %s (signed in: %s) goes on to %s', async (path, isLogin, target) => {
  // Takes away the mark from beforeEach, so that go() stores the path as the start target before
  // startJump runs.
  sessionStorage.clear()
  localStorage.setItem('guided', 'true')
  store.state.login.isLogin = isLogin
  setVm({ $store: store, $router: router })
  const replace = vi.spyOn(router, 'replace').mockResolvedValue(undefined)
  go(path)
  await store.dispatch('startJump')
  expect(replace.mock.calls).toEqual([[target]])
  replace.mockRestore()
})

// '/Home/' passes because the guard compares the path of the matched record, not the address as
// typed. '/reg' matches no record, so a guest is sent to sign in.
test.each([
  ['/home', true],
  ['/home/profile', true],
  ['/business-home', true],
  ['/Home/', true],
  ['/login/', true],
  ['/teacherList/1', true],
  ['/register', true],
  ['/home/course', '/login'],
  ['/pclogin', '/login'],
  ['/reg', '/login'],
])('a visitor who opens %s: %s', (path, outcome) => {
  const result = go(path)
  expect(typeof result === 'object' ? (result as { path: string }).path : result).toBe(outcome)
})

test('a member passes, and an address without a screen leads home', () => {
  store.state.login.isLogin = true
  expect(go('/home/course')).toBe(true)
  expect(go('/reg')).toMatchObject({ path: '/home' })
})

// In the first row the query stands behind the hash, so it is no query of the page and nothing is
// rewritten.
test.each([
  ['https://h/app/wechat/#/home?routerPath=x', ''],
  ['https://h/app/wechat/?routerPath=%2Fa#/', 'https://h/app/wechat/#/qrScan?path1=%2Fa'],
  [
    'https://h/app/wechat/?routerPath=/a&organization=7#/',
    'https://h/app/wechat/#/qrScan?path1=/a&organization=7',
  ],
  [
    'https://h/app/wechat/?routerPath=/a?id=1#/',
    'https://h/app/wechat/#/qrScan?path1=routerPath%3D%2Fa&path2=1',
  ],
])('scanned link %s', (href, address) => {
  expect(qrScanAddress(new URL(href))).toBe(address)
})
