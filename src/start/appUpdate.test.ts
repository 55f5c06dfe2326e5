import { beforeEach, describe, expect, test, vi } from 'vitest'
import router from './routes'
import { allScreens } from '@/commons/links/allScreens'
import { store } from '@/store/store'
import appUpdate from './appUpdate'
import { messageBox } from '@/commons/screen/feedback'
import { http } from '@/commons/network/http'
import { startPlugin } from '@/commons/plugin/plugins'
import { setVm } from '@/commons/session/setVm'

await allScreens()

const device = vi.hoisted(() => ({ isIOS: false, isAndroid: true }))
vi.mock('@/platform/env', async (load) => ({
  ...(await load<object>()),
  get isIOS() {
    return device.isIOS
  },
  get isAndroid() {
    return device.isAndroid
  },
}))
vi.mock('@/commons/plugin/plugins', () => ({ startPlugin: vi.fn() }))
vi.mock('@/commons/links/afterStart', () => ({ afterStart: () => Promise.resolve() }))
vi.mock('@/commons/screen/feedback', () => ({
  messageBox: vi.fn(),
  closeMessageBox: vi.fn(),
  toast: vi.fn(),
}))

const page = window as unknown as Record<string, unknown>
const publish = (file: unknown) => vi.spyOn(http, 'get').mockResolvedValue(file)
const boxes = () => vi.mocked(messageBox).mock.calls.map(([box]) => box)

beforeEach(() => {
  vi.clearAllMocks()
  page.NativeBridge = {}
  window._version_ = '2.3.1'
  Object.assign(device, { isIOS: false, isAndroid: true })
  vi.mocked(messageBox).mockResolvedValue('confirm')
  setVm({ $store: store, $router: router })
})

const androidaddrs = 'https://learn.example.com/app.apk'

test.each([
  ['2.3.1', '2.3.2', true],
  ['2.3.1', '2.3.1', false],
  ['1.9.9', '2.0', true],
  ['2.1.10', '2.2.0', true],
  ['2.2.0', '2.1.10', false],
  ['2.3.1', '3', false],
  ['2.3.1', undefined, false],
])('installed %s, published %s: offered %s', async (installed, androidversion, isOffered) => {
  window._version_ = installed
  publish({ androidversion, androidaddrs })
  await appUpdate.checkOnlineUpdate()
  expect(boxes().map(({ message }) => message)).toEqual(
    isOffered ? [`发现新版本${androidversion}，是否前去更新？`] : [],
  )
  expect(startPlugin).toHaveBeenCalledTimes(isOffered ? 1 : 0)
})

test('release notes come first; declining them ends the offer, unless it must be taken', async () => {
  const file = { androidversion: '9.0', androidaddrs, content: 'New colours' }
  vi.mocked(messageBox).mockResolvedValue('cancel')
  publish(file)
  await appUpdate.checkOnlineUpdate()
  expect(boxes()).toMatchObject([{ message: 'New colours', cancel: '取消', lasts: true }])

  vi.mocked(messageBox).mockClear().mockResolvedValue('confirm')
  publish({ ...file, forceFlag: 'true' })
  await appUpdate.checkOnlineUpdate()
  const firm = { lasts: true, needsAnswer: true }
  expect(boxes()).toMatchObject([firm, firm])
  expect(boxes().map((box) => 'cancel' in box)).toEqual([false, false])
})

test.each([
  ['a browser', () => delete page.NativeBridge, androidaddrs],
  ['a script', () => {}, 'javascript:alert(1)'],
])('no offer for %s', async (_, arrange, address) => {
  arrange()
  publish({ androidversion: '9.0', androidaddrs: address })
  await appUpdate.checkOnlineUpdate()
  expect(messageBox).not.toHaveBeenCalled()
})

describe("the store's reviewers", () => {
  const guestInfo = { account: 'guest', password: 'pw', company: 'Acme' }
  const file = { iosversion: '2.3.9', guestFlag: 'true', guestInfo }

  beforeEach(() => {
    Object.assign(device, { isIOS: true, isAndroid: false })
    window._version_ = '2.4.0'
    store.state.login.isLogin = false
  })

  test.each([
    ['under review', file, false, true],
    ['with a member signed in', file, true, false],
    ['published', { ...file, iosversion: '2.4.0' }, false, false],
    ['older by its number, not by its digits', { ...file, iosversion: '2.10.0' }, false, false],
    ['switched off', { ...file, guestFlag: 'false' }, false, false],
    ['without a version', { ...file, iosversion: undefined }, false, false],
    ['with a web page in place of the file', '<html>', false, false],
  ])('%s', async (_, published, isLogin, signsIn) => {
    store.state.login.isLogin = isLogin
    publish(published)
    const dispatch = vi.spyOn(store, 'dispatch').mockResolvedValue(undefined as never)
    const done = vi.fn()
    await appUpdate.iosCheck(done)
    expect(dispatch.mock.calls.map(([name]) => name)).toEqual(
      signsIn ? ['doLoginAction', 'getSettingAction'] : [],
    )
    expect(done).toHaveBeenCalledTimes(signsIn ? 0 : 1)
  })

  test('a refused sign-in leaves the normal start', async () => {
    publish(file)
    vi.spyOn(store, 'dispatch').mockRejectedValue(new Error('refused'))
    const done = vi.fn()
    await appUpdate.iosCheck(done)
    expect(done).toHaveBeenCalledOnce()
  })

  test.each([
    ['2.4.0', 'true', 'guest', true],
    ['2.3.9', 'false', 'guest', true],
    ['2.3.9', 'true', 'guest', false],
    ['2.4.0', 'true', 'emma', false],
  ])('published %s, active %s, %s signed in: out %s', async (iosversion, guestFlag, name, out) => {
    store.state.login.isLogin = true
    localStorage.setItem('cache_login_key', JSON.stringify({ _uname: name, _companyname: 'Acme' }))
    publish({ ...file, iosversion, guestFlag })
    const dispatch = vi.spyOn(store, 'dispatch').mockResolvedValue(undefined as never)
    await appUpdate.iosCheckOff()
    expect(dispatch.mock.calls).toEqual(out ? [['logout', { clientId: 999 }]] : [])
  })
})
