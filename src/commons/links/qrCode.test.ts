/*
 * Runs scans through qrCode with the shell's plugin, the toast and filterRouterPath mocked, and
 * checks where each text ends up: with the caller's handler, at a link, at the class sign-in or in
 * a toast. Results come in through the callbacks given to the plugin, through scanSuc and
 * codeInputSuc directly, or through the company's scan function on the window. The module
 * remembers for a second that a scanner is opening, so a test has to finish its scan before the
 * next qrSign can open one.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { loadTexts } from '@/i18n'
import { filterRouterPath } from './commonMethods'
import { init } from './scanBridge'
import { scannedAttendance } from './scannedAttendance'
import { toast } from '../screen/feedback'
import { setVm } from '../session/setVm'
import { startPlugin } from '../plugin/plugins'
import qrCode from './qrCode'

vi.mock('../plugin/plugins', () => ({ startPlugin: vi.fn() }))
vi.mock('../screen/feedback', () => ({ toast: vi.fn() }))
// With all screens reported as present, openScreenOf acts synchronously, and its result can be
// checked right after a scan.
vi.mock('./allScreens', () => ({ hasAllScreens: () => true, allScreens: async () => {} }))
vi.mock('./commonMethods', () => ({ filterRouterPath: vi.fn() }))

const page = window as unknown as Record<string, unknown>

// The scanner's prompt is read from the texts as soon as the shell's scanner is started.
beforeAll(() => loadTexts())

beforeEach(() => {
  vi.clearAllMocks()
  sessionStorage.clear()
  delete window.klvAppScanQRCode
  // Its presence makes qrSign choose the shell's scanner, unless a company's record is stored.
  page.NativeBridge = {}
})

// Code 1 marks a scanned text, whether it comes as a number or a string; other codes mean typed
// input. Empty texts reach neither handler, and with a handler set even a JSON record is passed on
// unread.
test('a scanned text and a typed code each reach their own handler', () => {
  const onResult = vi.fn()
  const onCode = vi.fn()
  qrCode.qrSign(onResult, onCode)
  const { androidSuc, iosSuc } = vi.mocked(startPlugin).mock.calls[0]![1] as unknown as {
    androidSuc: (answer: string) => void
    iosSuc: (answer: object) => void
  }
  androidSuc('{"code":"0","text":"A1B2"}')
  androidSuc('{"code":"0","text":""}')
  androidSuc('{"code":1,"text":"plain"}')
  iosSuc({ text: '{"activityType":2}' })
  iosSuc({ text: '' })
  expect(onCode.mock.calls).toEqual([['A1B2']])
  expect(onResult.mock.calls).toEqual([['plain'], ['{"activityType":2}']])
})

const LINK = { type: 'url', url: '/study/course/detail/5', businessId: '5' }

// A record counts as a link only with a url and a businessId or businessType. The second case
// lacks the url, the third lacks both of the others.
test.each([
  [JSON.stringify(LINK), true],
  ['{"businessId":"5","businessType":9}', false],
  ['{"url":"javascript:alert(1)"}', false],
  ['null', false],
  ['{"broken', false],
  ['x'.repeat(100_000), false],
])('without a handler, case %#', async (text, opens) => {
  qrCode.qrSign()
  qrCode.scanSuc({ text })
  // The second argument, the fallback, is a new function for each scan, so only the link is
  // compared.
  expect(vi.mocked(filterRouterPath).mock.calls.map(([link]) => link)).toEqual(opens ? [LINK] : [])
  // The toast comes after an awaited loading of texts, hence the wait.
  await vi.waitFor(() => expect(toast).toHaveBeenCalledTimes(opens ? 0 : 1))
})

test('a typed code that no screen waits for gets a word', async () => {
  qrCode.qrSign()
  qrCode.codeInputSuc('A1B2')
  await vi.waitFor(() => expect(toast).toHaveBeenCalledExactlyOnceWith('抱歉，该二维码无法识别'))
})

// The id keeps its encoding in the path, so "c%2F1" stays one segment. The JSON case has a
// businessType but no url, so it passes the link check and reaches the attendance check.
test.each([
  ['https://a.example/?businessType=8&signId=s1&businessId=c%2F1&timeStamp=7', '/class/sign/c%2F1'],
  ['https://a.example/?a=1?businessType=9&businessId=5', '/class/sign/5'],
  ['{"activityType":2,"businessType":"6","businessId":5}', '/class/sign/5'],
])('without a handler the class takes its own code once: %s', (text, screen) => {
  const push = vi.fn<(path: string) => Promise<void>>()
  setVm({ $router: { push }, $store: {} } as unknown as Parameters<typeof setVm>[0])
  qrCode.qrSign()
  qrCode.scanSuc({ text })
  expect(push.mock.calls).toEqual([[screen]])
  // The first read hands over the text and empties it; the second gets an empty text.
  expect([scannedAttendance(), scannedAttendance()]).toEqual([text, ''])
})

// The company's scanner goes before the shell's, although NativeBridge is set here too. A
// rejection without a reason has no message, so the general failure text is shown.
test("a company's own app scans after a free sign-in", async () => {
  sessionStorage.setItem('freeAuthAppScan', '{"qrSwitch":"1","companyId":"c-1"}')
  const onResult = vi.fn()
  window.klvAppScanQRCode = () => Promise.resolve('scanned')
  qrCode.qrSign(onResult)
  await vi.waitFor(() => expect(onResult).toHaveBeenCalledExactlyOnceWith('scanned'))
  for (const [reason, said] of [
    [new Error('no camera'), 'no camera'],
    [undefined, '调起扫一扫失败'],
  ] as const) {
    window.klvAppScanQRCode = () => Promise.reject(reason)
    qrCode.qrSign(onResult)
    await vi.waitFor(() => expect(toast).toHaveBeenLastCalledWith(said))
  }
  expect(startPlugin).not.toHaveBeenCalled()
})

// The switch may be the number 1 here or the text "1" as above. The company id becomes part of the
// script's file name, so one with path characters loads nothing.
test.each([
  ['{"qrSwitch":1,"companyId":"c-1"}', true],
  ['{"qrSwitch":0,"companyId":"c-1"}', false],
  ['{"qrSwitch":1,"companyId":"../../x"}', false],
  ['{"qrSwitch":1', false],
])('the bridge script of %s is loaded: %s', (record, isLoaded) => {
  sessionStorage.setItem('freeAuthAppScan', record)
  // The stub records the script element without putting it in the page, so nothing is fetched.
  const append = vi.spyOn(document.head, 'append').mockImplementation(() => {})
  void init()
  const sources = append.mock.calls.map(([script]) => (script as HTMLScriptElement).src)
  const scripts = sources.map((source) => /\/bridge\/(.*)\?_r=\d+$/.exec(source)?.[1])
  expect(scripts).toEqual(isLoaded ? ['callScanBridge-c-1.js'] : [])
})
