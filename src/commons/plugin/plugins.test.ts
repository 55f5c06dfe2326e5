/*
 * Drives startPlugin against fake native objects on the window and checks what arrives there, what
 * comes back through the callbacks, what happens while the shell is missing or not ready, and how
 * transfers exclude one another. The fakes never answer by themselves: a test takes the callbacks
 * out of a recorded call and invokes them. Fakes, local storage and platform are renewed before
 * each test, while the store is shared by all of them.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest'
import type { NativeObjects } from '@/platform/shell'
import { store } from '@/store/store'
import { rootVm, setVm } from '../session/setVm'
import { type OperationName, loadMediaOperations, startPlugin } from './plugins'

/**
 * vi.mock is moved above the imports, so the variable its factory reads must be hoisted too. The
 * getters read it anew at each access, which lets a test change the platform midway.
 */
const device = vi.hoisted(() => ({ kind: 'android' }))
vi.mock('@/platform/env', async (load) => ({
  ...(await load<object>()),
  get isAndroid() {
    return device.kind === 'android'
  },
  get isIOS() {
    return device.kind === 'ios'
  },
  get isBrowser() {
    return device.kind === 'desktop'
  },
}))

const page = window as unknown as { [K in keyof NativeObjects]?: unknown }
const exec = vi.fn()
const execNative = vi.fn()
const openGensee = vi.fn()
const callNative = vi.fn()
const open = vi.fn()

// Without this, the first media operation would be loaded asynchronously, and checks made right
// after the call would find nothing recorded.
beforeAll(loadMediaOperations)

beforeEach(() => {
  device.kind = 'android'
  localStorage.clear()
  // Has to come before the console spies are set up, since it would take away their silent
  // implementations. It also clears the calls recorded by the previous test.
  vi.resetAllMocks()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
  page.NativeBridge = { ready: true, exec }
  page.Utils = { execNative }
  page.Gensee = { openGensee }
  page.Camera = { callNative }
  page.DocumentPlugin = { open }
  setVm({ $store: store, $router: {} as never })
  rootVm.loaded = false
})

/** Runs an operation whose parameters only matter to the native side. */
const run = startPlugin as (name: OperationName, options?: object) => unknown

/**
 * New objects at each call, because openMedia writes addresses into the items it is given.
 */
const items = () => [{ type: 'photo' }, { type: 'video' }, { type: 'sound' }]

describe('what reaches the native side', () => {
  test.each([
    ['setCookie', ['a=b'], 'AndUtilPlugin', 'setToken', ['a=b']],
    ['transColor', undefined, 'AndUtilPlugin', 'transColor', []],
    ['voiceAs', ['startWakeup'], 'VoiceAsPlugin', 'startWakeup', ['startWakeup']],
    ['genseeBusiness', [true, 11], 'LivePlugin', 'hideDoc', [false]],
    ['androidVideoBusiness', ['x', 33], 'VideoPlugin', 'display', [0]],
    ['androidVideoBusiness', [12, 5], 'VideoPlugin', 'seekTo', [12]],
  ] as const)('Android: %s %j', (name, androidParams, service, action, args) => {
    run(name, { androidParams, iosParams: ['other'] })
    // Comparing the whole list of calls also catches a second, unwanted one. The code is gone by
    // now: [12, 5] arrives as [12], and [true, 11] as [false] because hideDoc negates its flag.
    expect(exec.mock.calls).toEqual([
      [service, action, args, expect.any(Function), expect.any(Function)],
    ])
    expect(execNative).not.toHaveBeenCalled()
  })

  test.each([
    ['setCookie', ['b'], 'setToken', ['b']],
    ['iosVolumeChange', 0.5, 'volumeControl', [0.5]],
    ['qnrtcBusiness', ['hello', 2], 'execLiveFunctions', ['hello', 'sendMessage:']],
    ['qnrtcBusiness', ['room', 1], 'closeLive', []],
  ] as const)('iOS: %s %j', (name, iosParams, command, args) => {
    device.kind = 'ios'
    run(name, { androidParams: ['other'], iosParams })
    // A bare 0.5 arrives wrapped as [0.5], and closeLive drops 'room' because it takes no
    // arguments.
    expect(execNative.mock.calls).toEqual([
      [command, args, expect.any(Function), expect.any(Function)],
    ])
    expect(exec).not.toHaveBeenCalled()
  })

  test('a code that the platform does not know does nothing', () => {
    // Code 4 has a side on iOS only.
    run('genseeBusiness', { androidParams: ['x', 4] })
    expect(exec).not.toHaveBeenCalled()
  })

  test('the code leaves the list of the caller', () => {
    device.kind = 'ios'
    const message = ['hello', 2]
    run('qnrtcBusiness', { iosParams: message })
    expect(message).toEqual(['hello', 'sendMessage:'])
  })

  test('a list of documents goes to the opener whole, a single one with its type', () => {
    device.kind = 'ios'
    run('openPDF', { iosParams: ['a', 'b', 'c'] })
    run('openPDF', { iosParams: ['a.pdf', 'application/pdf'] })
    expect(open.mock.calls.map(([file, type]) => [file, type])).toEqual([
      [['a', 'b', 'c'], undefined],
      ['a.pdf', 'application/pdf'],
    ])
  })

  test('captures carry the upload addresses of their platform', () => {
    const root = 'https://learn.example.com/api/v1/human/file'
    run('openMedia', { androidParams: items() })
    device.kind = 'ios'
    run('openMedia', { iosParams: items() })
    run('openShortVideo', { iosParams: [{ type: 'video' }] })
    expect(exec.mock.calls[0]?.[2]).toEqual([
      { type: 'photo', url: `${root}/upload` },
      { type: 'video', url: `${root}/upload-normal-file` },
      { type: 'sound' },
    ])
    // callNative gets both callbacks and the command name first, so the items are its fourth
    // argument. Photos go to another address than on Android, videos to the same one.
    expect(callNative.mock.calls.map((call) => call[3])).toEqual([
      [
        { type: 'photo', url: `${root}/upload-base64` },
        { type: 'video', url: `${root}/upload-normal-file` },
        { type: 'sound' },
      ],
      [
        {
          type: 'video',
          picUrl: `${root}/upload-base64`,
          url: `${root}/upload-normal-file`,
        },
      ],
    ])
  })

  test('the mirror holds the whole local storage as it is now', () => {
    const saved = vi.fn()
    page.NativeCache = { execNative: saved }
    localStorage.setItem('save_cookie', 'authorization=Bearer__1')
    localStorage.setItem('quoted', '{"a":"„"}')
    startPlugin('storageSaveNativeCache')
    const [command, [text]] = saved.mock.calls[0] as [string, [string]]
    expect(command).toBe('saveStorage')
    expect(JSON.parse(text)).toEqual({
      save_cookie: 'authorization=Bearer__1',
      quoted: '{"a":"„"}',
    })
  })
})

describe('answers', () => {
  test('come to the callbacks of the platform at hand, as often as the native side answers', () => {
    const heard = vi.fn()
    const unheard = vi.fn()
    startPlugin('voiceAs', { androidParams: ['x'], androidSuc: heard, iosSuc: unheard })
    const [, , , success, failure] = exec.mock.calls[0]!
    success('one')
    success('two')
    failure('no microphone')
    expect(heard.mock.calls).toEqual([['one'], ['two']])
    expect(unheard).not.toHaveBeenCalled()
  })

  test("a caller's exception stays with the caller", () => {
    const error = new Error('broken screen')
    startPlugin('androidJudgeNet', {
      androidSuc: () => {
        throw error
      },
    })
    // The native side must see a normal return; the exception goes to the log instead, which the
    // spy keeps silent.
    expect(() => exec.mock.calls[0]![3]('true')).not.toThrow()
    expect(console.error).toHaveBeenCalledWith('插件问题:', error)
  })

  test('a scan needs the permission first', () => {
    const failed = vi.fn()
    startPlugin('scanner', { androidFailed: failed })
    expect(exec.mock.calls.map((call) => call[1])).toEqual(['permission'])
    // One recorded call serves for both outcomes: first refused, where the reason is dropped on
    // the way to the caller, then granted, which alone brings the scanner call.
    exec.mock.calls[0]![4]('refused')
    expect(failed.mock.calls).toEqual([[undefined]])
    exec.mock.calls[0]![3]()
    expect(exec.mock.calls.map((call) => call[1])).toEqual(['permission', 'scanner'])
  })

  test('a share plug-in is given only when both platforms name the same', () => {
    const plugin = (page.QQPlugin = {})
    expect(startPlugin('getSocialShareItem', { androidParams: 'QQ', iosParams: 'QQ' })).toBe(plugin)
    expect(
      startPlugin('getSocialShareItem', { androidParams: 'QQ', iosParams: 'WECHAT' }),
    ).toBeUndefined()
  })
})

describe('without the native side', () => {
  test('a desktop browser calls nothing and lowers the loader', () => {
    // NativeBridge is still in place from beforeEach, so it is the platform alone that stops the
    // calls.
    device.kind = 'desktop'
    rootVm.loaded = true
    const answered = vi.fn()
    startPlugin('isGoHomeDesktop', { androidSuc: answered, iosSuc: answered })
    expect(startPlugin('getDeviceItem')).toBeUndefined()
    expect(rootVm.loaded).toBe(false)
    expect(exec).not.toHaveBeenCalled()
    expect(answered).not.toHaveBeenCalled()
  })

  test.each([
    ['android', () => exec.mock.calls.map(([, action]) => action)],
    ['ios', () => execNative.mock.calls.map(([command]) => command)],
  ])('on %s start-up goes on, and its calls arrive with the shell', (kind, arrived) => {
    device.kind = kind
    const { NativeBridge, Utils } = page
    for (const name of ['NativeBridge', 'Utils', 'DevicePlugin'] as const) delete page[name]
    rootVm.loaded = true
    startPlugin('setCookie', { androidParams: ['a=b'], iosParams: ['b'] })
    startPlugin('transColor')
    startPlugin('splashHide')
    // This operation is not put off until the device is ready, because its callers use the return
    // value, here undefined while DevicePlugin is missing.
    expect(startPlugin('getDeviceItem')).toBeUndefined()
    expect(rootVm.loaded).toBe(false)

    const hide = vi.fn()
    Object.assign(page, { NativeBridge, Utils, SplashPlugin: { hide } })
    document.dispatchEvent(new Event('deviceready'))
    expect(arrived()).toEqual(['setToken', kind === 'ios' ? 'transPeeler' : 'transColor'])
    expect(hide).toHaveBeenCalledTimes(kind === 'ios' ? 0 : 1)
  })

  test('calls made before the device is ready wait and keep their order', () => {
    const bridge = { ready: false, exec }
    page.NativeBridge = bridge
    const list = ['first']
    run('statusbarColor', { androidParams: list })
    // The waiting call must keep the values it was made with, so this change may not show up in
    // its arguments.
    list[0] = 'changed later'
    run('setCookie', { androidParams: ['second'] })
    expect(exec).not.toHaveBeenCalled()
    // Delivering the first call triggers another one, which has to line up behind 'second',
    // already waiting, and not jump ahead of it.
    exec.mockImplementationOnce(() => run('setCookie', { androidParams: ['third'] }))
    bridge.ready = true
    document.dispatchEvent(new Event('deviceready'))
    run('setCookie', { androidParams: ['fourth'] })
    expect(exec.mock.calls.map((call) => call[2][0])).toEqual([
      'first',
      'second',
      'third',
      'fourth',
    ])
  })
})

/**
 * download does nothing by itself, so a transfer stays running until the test calls one of its
 * callbacks.
 */
const transfer = () => ({ download: vi.fn(), abort: vi.fn() })
const request = { uriData: '{}', fileURL: 'file:///a', start: 1_048_576 }
const isRunning = () => store.state.download.downLoadingStatus

function begin(one: ReturnType<typeof transfer>, androidFailed = () => {}) {
  page.TransferPlugin = { create: () => one }
  startPlugin('download_initFileTransfer')
  startPlugin('download_createDownloadTask', { androidParams: request, androidFailed })
}

describe('transfers', () => {
  // The running flag lives in the shared store, and a transfer left running by one test would
  // block the next.
  beforeEach(() => store.commit('SET_LOADER_DL_STATUS', false))

  test('one at a time, from the byte asked for, and free again before the caller hears of the end', () => {
    const first = transfer()
    const second = transfer()
    // If this expectation failed, its exception would be caught on the way and only logged; the
    // check that console.error stayed unused brings it to light.
    const freeAtFailure = vi.fn(() => expect(isRunning()).toBe(false))
    begin(first, freeAtFailure)
    begin(second)
    expect(first.download.mock.calls[0]?.[4]).toMatchObject({
      trustAllHosts: false,
      headers: { Range: 'bytes=1048576-' },
    })
    expect(second.download).not.toHaveBeenCalled()
    first.download.mock.calls[0]?.[3]({ code: 3 })
    expect(freeAtFailure).toHaveBeenCalledOnce()
    expect(console.error).not.toHaveBeenCalled()
  })

  test('the late end of an aborted transfer leaves the next one running', () => {
    const aborted = transfer()
    begin(aborted)
    // Lowering the flag by hand lets the second transfer start before the first has reported its
    // end.
    store.commit('SET_LOADER_DL_STATUS', false)
    begin(transfer())
    aborted.download.mock.calls[0]?.[3]({ code: 4 })
    expect(isRunning()).toBe(true)
  })

  test('a transfer that the shell refuses at once counts as failed', () => {
    const refused = transfer()
    // The failure is an exception from download itself and not a callback, yet it must lead to one
    // report and a lowered flag.
    refused.download.mockImplementation(() => {
      throw new Error('bad target')
    })
    const failed = vi.fn()
    begin(refused, failed)
    expect(failed).toHaveBeenCalledOnce()
    expect(isRunning()).toBe(false)
  })
})
