/*
 * Tests the live room's line against a fake client, with no network. The fake records the
 * addresses it is opened with, what is sent and how often it is closed, and the tests play the
 * server by calling the kept handlers. That record lasts through all tests, as does the module's
 * own state, so a test reads the latest entry or sets the counter back first.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { socketIo, socketVmSet } from './socket-io'

const line = vi.hoisted(() => ({
  handlers: new Map<string, (payload?: unknown) => void>(),
  opened: [] as [address: string, path: string][],
  sent: [] as unknown[][],
  closed: 0,
  opts: { transports: [] as string[] },
}))
vi.mock('socket.io-client', () => ({
  default: (address: string, opts: { path: string; transports: string[] }) => {
    line.opened.push([address, opts.path])
    // The same object goes out as `io.opts`, so the order of transports that the module turns
    // round shows here.
    line.opts = opts
    return {
      io: { opts },
      // One handler is kept for an event: of the two for `connect_error`, the later one, which
      // turns the transports round.
      on: (event: string, handler: () => void) => line.handlers.set(event, handler),
      emit: (...sent: unknown[]) => line.sent.push(sent),
      close: () => line.closed++,
    }
  },
}))

afterEach(() => {
  window._isOpenProxy = false
})

const room = () => ({ $emit: vi.fn<(event: string, payload?: unknown) => void>() })

test.each([
  [false, '/ws/live/socket.io'],
  [true, '/v920/ws/live/socket.io'],
])('behind a proxy: %s', async (isProxied, path) => {
  window._isOpenProxy = isProxied
  await socketIo.getChatInfo({ userId: '7&8', chatRoomId: 'r1' })
  socketIo.connect()
  const address = 'https://learn.example.com/?userId=7%268&chatRoomId=r1'
  expect(line.opened.at(-1)).toEqual([address, path])
  line.handlers.get('pong')!()
  expect(line.sent.at(-1)).toEqual(['heartbeat', { liveId: 'r1' }])
})

test('each failed try is followed by one of the other kind', () => {
  socketIo.connect()
  const first = () => line.opts.transports[0]
  const tries = [first()]
  for (let failures = 0; failures < 3; failures++) {
    line.handlers.get('connect_error')!()
    tries.push(first())
  }
  expect(tries).toEqual(['websocket', 'polling', 'websocket', 'polling'])
})

test('events reach the room that came last, and a former one cannot close its line', () => {
  const [former, now] = [room(), room()]
  socketVmSet(former)
  socketIo.connect()
  socketVmSet(now)
  socketIo.connect()
  // The second `connect` has closed the first line itself, and that must not count.
  line.closed = 0
  socketIo.disconnect(former)
  expect(line.closed).toBe(0)
  line.handlers.get('globalChat')!({ banAll: 1 })
  expect(now.$emit).toHaveBeenCalledWith('socket-global', { banAll: 1 })
  socketIo.disconnect(now)
  // The handler still exists, but its line is no longer the current one, so the count stays at 1.
  line.handlers.get('globalChat')!({ banAll: 0 })
  expect(now.$emit).toHaveBeenCalledTimes(1)
  expect(former.$emit).not.toHaveBeenCalled()
})
