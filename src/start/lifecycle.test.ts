/*
 * Plays the phone to the lifecycle code: it fires device events on the document, then answers the
 * recorded plugin calls through their callbacks. The device is followed once for the whole file,
 * so listeners, watchers and the shared rootVm carry over from test to test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { rootVm, setVm } from '../commons/session/setVm'
import router from './routes'
import { allScreens } from '@/commons/links/allScreens'
import { store } from '../store/store'

await allScreens()

// Selects the Android branches, where a resume asks the phone itself about its network.
vi.mock('../platform/env', async (original) => ({
  ...(await original<object>()),
  isAndroid: true,
  isBrowser: false,
}))

type Options = { androidSuc?: (answer: string) => void; androidParams?: unknown[] }
const startPlugin = vi.hoisted(() => vi.fn<(name: string, options?: object) => void>())
vi.mock('../commons/plugin/plugins', () => ({ startPlugin }))
const sendKept = vi.hoisted(() => vi.fn())
vi.mock('../commons/keeping/outbox', () => ({ sendKept }))

const fire = (name: string) => document.dispatchEvent(new Event(name))
/**
 * Takes the latest question, so that a test can answer it late, after other events.
 */
const askedInBackground = () =>
  startPlugin.mock.calls.findLast(([name]) => name === 'isGoHomeDesktop')![1] as Options
const voice = () =>
  startPlugin.mock.calls.flatMap(([name, options]) =>
    name === 'voiceAs' ? (options as Options).androidParams : [],
  )

// Has to come before followDevice, which reads the store and the router from rootVm at once.
setVm({ $store: store, $router: router })
const { followDevice } = await import('./lifecycle')
followDevice(Promise.resolve())

beforeEach(() => {
  // The 7 in the key is the id of the member set below.
  localStorage.setItem('7_setting_allow_voice_awaken', 'true')
  rootVm.global = { currentUser: { id: '7' } }
  store.state.login.isLogin = true
})

test('the wake phrase stops in the background, but not once the member is back', () => {
  fire('pause')
  askedInBackground().androidSuc!('1')
  expect(voice()).toEqual(['stopWakeup'])

  fire('pause')
  // The resume sets isResume before the answer '1' comes, so that answer no longer stops the wake
  // phrase. The one 'startWakeup' comes from the resume itself.
  fire('resume')
  askedInBackground().androidSuc!('1')
  expect(voice()).toEqual(['stopWakeup', 'startWakeup'])
})

test('study recorded offline is sent when the network comes back, and not before', async () => {
  fire('offline')
  await vi.waitFor(() => expect(rootVm.isConnectNetwork).toBe(false))
  expect(sendKept).not.toHaveBeenCalled()
  // Changing the flag is enough: a watcher on it starts the sending.
  rootVm.isConnectNetwork = true
  await vi.waitFor(() => expect(sendKept).toHaveBeenCalled())
})

test('with the device the last rule about screenshots holds, and pushes come by member and department', async () => {
  const rule = { enablePrevent: '1', appscreen: '1' }
  localStorage.setItem('COURSE_WATERMAKING', JSON.stringify(rule))
  const member = { currentUser: { id: '7', fullName: '林晓' } }
  localStorage.setItem('localStorage_cache_user_data', JSON.stringify(member))
  fire('deviceready')
  const prevented = () => startPlugin.mock.calls.find(([name]) => name === 'enablePrevent')?.[1]
  await vi.waitFor(() => expect(prevented()).toEqual({ androidParams: [true] }))

  const tags = () => {
    const last = startPlugin.mock.calls.findLast(([name]) => name === 'pushPlugin_setTagsWithAlias')
    return (last?.[1] as Options | undefined)?.androidParams
  }
  await vi.waitFor(() => expect(tags()).toEqual({ tags: [], alias: '7' }))
  // The department arrives later than the member, and the tags must follow. Its id 'd-1' becomes
  // the tag 'd_1'.
  rootVm.global = { currentUser: { id: '7', organization: { id: 'd-1' } } }
  await vi.waitFor(() => expect(tags()).toEqual({ tags: ['d_1'], alias: '7' }))
})

test('a phone that wakes may say for a moment that it has no network', async () => {
  vi.useFakeTimers()
  const say = (answer: string) => {
    const asked = startPlugin.mock.calls.findLast(([name]) => name === 'androidJudgeNet')
    ;(asked![1] as Options).androidSuc!(answer)
    return rootVm.isConnectNetwork
  }
  rootVm.isConnectNetwork = true
  // The first 'false' is not believed. After 2000 ms the phone is asked again, and that answer
  // counts either way. 'true' has to come first, because each round expects to begin connected.
  for (const second of ['true', 'false']) {
    fire('resume')
    expect(say('false')).toBe(true)
    vi.advanceTimersByTime(2000)
    expect(say(second)).toBe(second === 'true')
  }
  vi.useRealTimers()
})
