/*
 * Plays the part of the device for the push code: the plugin bridge and the message box are mocks,
 * while the store and the screens' routes are real. Tests start the push service or hand a
 * notification to pushMsghander, then look at the plugin calls, the store commits or the paths
 * pushed to the router. Callbacks given to the plugin are taken out of the recorded calls and
 * called by hand.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import '@/start/routes'
import { allScreens } from '@/commons/links/allScreens'
import { store } from '@/store/store'
import { messageBox } from '../screen/feedback'
import { overtaken } from '../screen/visits'
import { startPlugin } from '../plugin/plugins'
import { jPushInitial, onTagsWithAlias, pushMsghander } from './push'
import { rootVm, setVm } from '../session/setVm'

// With the screens loaded beforehand, jumpToUrl follows a link at once instead of waiting for
// their routes.
await allScreens()

/**
 * Mock factories are lifted above the imports, so what they use has to be hoisted with them.
 */
const device = vi.hoisted(() => ({ isAndroid: true }))
vi.mock('@/platform/env', async (load) => ({
  ...(await load<object>()),
  // A getter, because the platform is read anew for each notification and tests switch it between
  // cases.
  get isAndroid() {
    return device.isAndroid
  },
}))
vi.mock('../plugin/plugins', () => ({ startPlugin: vi.fn() }))
vi.mock('../screen/feedback', () => ({ messageBox: vi.fn(), toast: vi.fn() }))

const push = vi.fn()

beforeEach(() => {
  vi.resetAllMocks()
  device.isAndroid = true
  // Every path counts as a known route; without a match the link would be treated as an outside
  // page.
  const $router = { push, resolve: () => ({ matched: [{}] }) }
  setVm({ $store: store, $router: $router as never })
})

type PluginCall = [name: string, options?: object]
const calls = (name: string) =>
  (vi.mocked(startPlugin).mock.calls as PluginCall[]).filter(([called]) => called === name)

// One first request and five repeats make six. The number of repeats left lives in the module and
// is not reset, so another run here would ask only once.
test('a registration that stays empty is asked for six times', () => {
  vi.useFakeTimers()
  vi.mocked(startPlugin).mockImplementation(((name: string, options: object) => {
    if (name === 'pushPlugin_getRegistrationID')
      (options as { iosSuc: (id: string) => void }).iosSuc('')
  }) as never)
  jPushInitial()
  // The requests fall at seconds 1 to 6; the rest of the minute shows that no seventh follows.
  vi.advanceTimersByTime(60_000)
  expect(calls('pushPlugin_getRegistrationID')).toHaveLength(6)
  vi.useRealTimers()
})

// The spy lets commits through, so each payload is compared, as JSON, with the one stored before
// it.
test('the same notification is stored once, a different one replaces it', () => {
  const commit = vi.spyOn(rootVm.$store, 'commit')
  jPushInitial()
  const { androidSuc } = calls('pushPlugin_openNotificationCallback')[0]![1] as unknown as {
    androidSuc: (payload: object) => void
  }
  androidSuc({ alert: 'one' })
  androidSuc({ alert: 'one' })
  androidSuc({ alert: 'two' })
  expect(commit.mock.calls.map(([, payload]) => payload)).toEqual([
    { alert: 'one' },
    { alert: 'two' },
  ])
})

const LINK = `${window.location.origin}/#/home/course`

// An empty text falls back to the standard words. On iOS the link is read only beside an "aps"
// part, so the last case opens nothing although it has a url. The filter drops the anchor but
// keeps the bold text in it.
test.each([
  ['Android', { alert: 'Exam today', extras: { url: LINK } }, 'Exam today', true],
  ['Android', { alert: '', extras: { url: '' } }, '新的推送消息', false],
  ['Android', { alert: 'No extras' }, 'No extras', false],
  ['iOS', { aps: { alert: { title: 'T', body: 'Text' } } }, 'Text', false],
  [
    'iOS',
    { aps: { alert: '<a href="https://x.cn" onclick=x()><b>Hi</b></a>' }, url: LINK },
    '<b>Hi</b>',
    true,
  ],
  ['iOS', { url: LINK }, '新的推送消息', false],
])('%s %j', async (platform, payload, message, opensLink) => {
  device.isAndroid = platform === 'Android'
  vi.mocked(messageBox).mockResolvedValue('confirm')
  await pushMsghander(payload)
  expect(messageBox).toHaveBeenCalledWith(expect.objectContaining({ title: '推送消息', message }))
  expect(push.mock.calls).toEqual(opensLink ? [['/home/course']] : [])
})

// The mocked push takes no step, just like a route that is in front already, so the counter has to
// rise by one.
test('what a message tells of is asked for anew where its screen is in front already', async () => {
  vi.mocked(messageBox).mockResolvedValue('confirm')
  const before = overtaken.value
  await pushMsghander({ alert: 'An answer', extras: { url: LINK } })
  expect(overtaken.value).toBe(before + 1)
})

test('a declined or empty message opens nothing', async () => {
  await pushMsghander('')
  expect(messageBox).not.toHaveBeenCalled()
  vi.mocked(messageBox).mockResolvedValue('cancel')
  await pushMsghander({ alert: 'Later', extras: { url: LINK } })
  expect(push).not.toHaveBeenCalled()
})

// Both boxes have the message "Task", which is the key of the stored target. The second call
// replaces the target while the first box is still open, so confirming the first leads to the link
// without "?first".
test('of two notifications with the same words the last one is opened', async () => {
  let confirm = () => {}
  vi.mocked(messageBox)
    .mockReturnValueOnce(new Promise((resolve) => (confirm = () => resolve('confirm'))))
    .mockResolvedValue('closed')
  const first = pushMsghander({ alert: 'Task', extras: { url: `${LINK}?first` } })
  // The filter is imported before the box is shown. Without this wait the second call could take
  // the answer meant for the first.
  await vi.waitFor(() => expect(messageBox).toHaveBeenCalled())
  await pushMsghander({ alert: 'Task', extras: { url: LINK } })
  confirm()
  await first
  await vi.waitFor(() => expect(push.mock.calls).toEqual([['/home/course']]))
})

test('tags and alias travel without hyphens', () => {
  onTagsWithAlias('dept-01-a', 7)
  const both = { tags: ['dept_01_a'], alias: '7' }
  // A partial match, as the call also carries a failure callback.
  expect(calls('pushPlugin_setTagsWithAlias')[0]?.[1]).toMatchObject({
    androidParams: both,
    iosParams: both,
  })
})
