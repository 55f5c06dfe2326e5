/*
 * Checks the card that a screen hands to WeChat: its link, its words and the count of shares. A
 * stub `wx` records what it is given and runs `ready` callbacks at once, so a share can be read
 * straight after the call. Signature and card live in the module and outlast a test, so the order
 * of the tests matters.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { qrScanAddress } from '@/commons/links/qrScanAddress'
import router from '@/start/routes'
import { allScreens } from '@/commons/links/allScreens'
import { store } from '@/store/store'
import type { WechatShare } from '@/platform/wechatPage'
import { http } from '../network/http'
import { describeScreen, shareEachScreen, jWeiXinInit, wechatConfig } from './jweixinConfig'
import { rootVm, setVm } from '../session/setVm'

await allScreens()

/**
 * `vi.mock` is moved above the imports, so its state has to come from `vi.hoisted`. The getter
 * reads `device` at each access, which lets a test leave WeChat later.
 */
const device = vi.hoisted(() => ({ isWechat: true }))
vi.mock('@/platform/env', async (load) => ({
  ...(await load<object>()),
  get isWechat() {
    return device.isWechat
  },
}))

const page = window as unknown as Record<string, unknown>
const wx = {
  config: vi.fn(),
  ready: (act: () => void) => act(),
  error: vi.fn(),
  onMenuShareAppMessage: vi.fn<(share: WechatShare) => void>(),
  onMenuShareTimeline: vi.fn<(share: WechatShare) => void>(),
}

beforeEach(() => {
  vi.clearAllMocks()
  page.wx = wx
  device.isWechat = true
  setVm({ $store: store, $router: router })
  rootVm.global = { currentUser: { id: 'u1', rootOrganization: { id: 'o1' } } }
  store.state.login.isLogin = true
})

const signed = { appId: 'a', timestamp: 1, noncestr: 'n', signature: 's' }

// With `company_id=7` kept, the link holds two "?", and `qrScanAddress` returns the screen as
// `path2` instead of `path1`. The token must vanish from the page's query and from the route
// alike.
test.each([
  ['/app/', '#/study/course/detail/5', '/study/course/detail/5'],
  ['/app/?token=secret', '#/a?token=secret&id=1', '/a?id=1'],
  ['/app/?company_id=7&token=secret', '#/a', '/a'],
])('shares %s%s as a link that leads back to the screen', async (path, hash, route) => {
  vi.spyOn(http, 'ask').mockResolvedValue(signed)
  history.replaceState(null, '', path + hash)
  await jWeiXinInit()
  expect(wx.config).toHaveBeenCalledWith(expect.objectContaining({ nonceStr: 'n', signature: 's' }))
  const { link } = wx.onMenuShareTimeline.mock.calls[0]![0]
  expect(link).not.toContain('secret')
  const { href, search } = new URL(link)
  const opened = new URLSearchParams(qrScanAddress({ href, search }).split('qrScan?')[1])
  expect(opened.get('organization')).toBe('o1')
  expect(opened.get(link.split('?').length > 2 ? 'path2' : 'path1')).toBe(route)
})

// No signature is asked for here: `wechatConfig` does nothing without one and relies on that of
// the tests above. The failing dispatch must not disturb a share that has succeeded.
test('counts a shared subject as a course; a screen may share something else', () => {
  const dispatch = vi.spyOn(store, 'dispatch').mockRejectedValue(new Error('offline'))
  store.state.study.subjectInfo = { id: 's1' } as never
  history.replaceState(null, '', '/#/study/subject/detail/s1')
  wechatConfig(wx as never, { title: 'My own' })
  const share = wx.onMenuShareAppMessage.mock.calls[0]![0]
  expect(share.title).toBe('My own')
  share.success()
  expect(dispatch).toHaveBeenCalledExactlyOnceWith('componentsShareCount', { courseId: 's1' })
})

test('a Back that only closes a sheet leaves the card its words', async () => {
  vi.spyOn(http, 'ask').mockResolvedValue(signed)
  shareEachScreen()
  await vi.waitFor(() => expect(wx.config).toHaveBeenCalled())
  const title = () => wx.onMenuShareAppMessage.mock.lastCall![0].title
  describeScreen({ title: '新员工入职第一课' })
  // A guard that returns false ends the push with a failure, so the card stays. Once `allow` has
  // removed the guard, the next push clears it.
  const allow = router.beforeEach(() => false)
  await router.push('/guide')
  expect(title()).toBe('新员工入职第一课')
  allow()
  await router.push('/guide')
  expect(title()).toBe(document.title)
})

test('outside WeChat nothing is sent', async () => {
  device.isWechat = false
  const post = vi.spyOn(http, 'ask').mockResolvedValue(signed)
  await jWeiXinInit()
  expect(post).not.toHaveBeenCalled()
})
