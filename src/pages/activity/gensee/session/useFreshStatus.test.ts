/*
 * Checks that a session's status reaches the screen by itself, with slow answers, after a sleep
 * and after a withdrawal. `open` mounts a component with the real `useLiveSession` and
 * `useFreshStatus` on a stubbed `fetch`; fake timers then move the clock. The tests steer the
 * server through `takes` and `status`, which the stub reads anew for each request.
 */
import { createApp } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setVm } from '@/commons/session/setVm'
import type { EnteredLive } from '@/store/activity/gensee'
import { store } from '@/store/store'
import { useFreshStatus } from './useFreshStatus'
import { type LiveSessionView, useLiveSession } from './useLiveSession'

const SECOND = 1000
const UNRELEASED = 0
const FORECAST = 1
const LIVE = 2

/** How long the server takes for an answer, which tells how the session stands by then. */
let takes = 0
let status = () => LIVE
let session: LiveSessionView
let leave = () => {}

async function open(startTime: number): Promise<void> {
  vi.stubGlobal('fetch', async (address: string, { signal }: RequestInit) => {
    await new Promise((done, fail) => {
      setTimeout(done, takes)
      signal!.addEventListener('abort', fail)
    })
    // `status` is called after the wait, so a slow answer tells the state at its end. Other
    // addresses get an empty list.
    return Response.json(address.includes('/detail/') ? { id: 1, startTime, status: status() } : [])
  })
  const app = createApp({
    setup() {
      session = useLiveSession({ id: '1' } as EnteredLive)
      useFreshStatus(session, () => false)
      return () => null
    },
  })
  app.mount(document.createElement('div'))
  leave = () => app.unmount()
  // `takes` is still 0 here; tests raise it only afterwards, so that the first detail isn't held
  // up.
  await vi.waitFor(() => expect(session.gensee).toBeTruthy())
}

function sleep(): void {
  for (const isHidden of [true, false]) {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
    document.dispatchEvent(new Event('visibilitychange'))
  }
}

beforeEach(() => {
  vi.useFakeTimers()
  setVm({ $store: store, $router: { currentRoute: { value: {} } } as never })
  takes = 0
})
afterEach(() => {
  // Unmounting comes before the real timers return, so that the component clears its fake ones.
  leave()
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test.each([1, 10, 15, 45])(
  'a session begins with the first answer of a server that takes %i s',
  async (seconds) => {
    const start = Date.now() + 10 * SECOND
    status = () => (Date.now() < start ? FORECAST : LIVE)
    await open(start)
    takes = seconds * SECOND
    // The start is at 10 s; up to 1.5 s of spread and the next tick put the question at about 12
    // s. With 45 s for the answer it arrives at about 57 s, within the 58 s waited.
    await vi.advanceTimersByTimeAsync((10 + 3 + seconds) * SECOND)
    expect(session.gensee?.status).toBe(LIVE)
  },
)

// The number is how many seconds are waited afterwards. A return to the page asks at once, so 1 is
// enough; beside an open question the next goes out only after 20 s, hence 25.
test.each([
  ['the phone slept', 1, sleep],
  ['the line swallowed it', 25, () => {}],
])('what was asked before %s is not waited for', async (_, seconds, happens) => {
  const start = Date.now() + 10 * SECOND
  status = () => (Date.now() < start ? FORECAST : LIVE)
  await open(start)
  takes = Infinity
  await vi.advanceTimersByTimeAsync(15 * SECOND)
  takes = 0
  happens()
  await vi.advanceTimersByTimeAsync(seconds * SECOND)
  expect(session.gensee?.status).toBe(LIVE)
})

test('a session that was withdrawn to be changed comes back by itself', async () => {
  status = () => UNRELEASED
  await open(Date.now() + 3600 * SECOND)
  status = () => FORECAST
  // A withdrawn session is asked about after 60 s; the rest leaves room for the tick and the
  // answer.
  await vi.advanceTimersByTimeAsync(65 * SECOND)
  expect(session.gensee?.status).toBe(FORECAST)
})
