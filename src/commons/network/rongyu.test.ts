/*
 * Puts a fake of the service's library on `window` and drives the chat module through it. The fake
 * writes down joins, leavings and sent lines and keeps the callbacks, so that a test decides when
 * a connection stands or a line is refused. Only joining succeeds at once.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import * as chat from './rongyu'

interface Callbacks {
  onSuccess: (done?: unknown) => void
  onError: (code: number) => void
}

const ErrorCode = {
  TIMEOUT: -1,
  UNKNOWN: -2,
  REJECTED_BY_BLACKLIST: 405,
  NOT_IN_DISCUSSION: 1,
  NOT_IN_GROUP: 2,
  NOT_IN_CHATROOM: 3,
}

/** The service's library: what was asked of it, and the ways to answer. */
const joined: [room: string, earlier: number][] = []
const left: string[] = []
const sent: { message: object; callbacks: Callbacks }[] = []
const statusListeners: ((status: number) => void)[] = []
const receivers: ((message: object) => void)[] = []
let connecting: Callbacks

// Imports run first, so the chat module is loaded before this fake stands and can meet it only
// when its functions are called.
Object.assign(window, {
  RongIMLib: {
    ConversationType: { CHATROOM: 4 },
    ConnectionStatus: { CONNECTED: 0 },
    ErrorCode,
    MessageTag: function MessageTag() {},
  },
  RongIMClient: {
    RegisterMessage: {
      PersonMessage: function Message(this: object, fields: object) {
        Object.assign(this, fields)
      },
    },
    init() {},
    registerMessageType() {},
    setConnectionStatusListener: ({ onChanged }: { onChanged: (status: number) => void }) =>
      statusListeners.push(onChanged),
    setOnReceiveMessageListener: ({ onReceived }: { onReceived: (message: object) => void }) =>
      receivers.push(onReceived),
    connect: (_token: string, callbacks: Callbacks) => (connecting = callbacks),
    getInstance: () => ({
      joinChatRoom(room: string, earlier: number, { onSuccess }: Callbacks) {
        joined.push([room, earlier])
        onSuccess()
      },
      quitChatRoom: (room: string) => left.push(room),
      sendMessage: (_type: number, _room: string, message: object, callbacks: Callbacks) =>
        sent.push({ message, callbacks }),
    }),
  },
})

// The two lists of listeners are not emptied: what an earlier test registered is still called by a
// later one that goes through them.
beforeEach(() => {
  for (const list of [joined, left, sent]) list.length = 0
})

test('a room that was left before the connection stood is not joined', () => {
  chat.init()
  chat.connect('token', 'r1')
  chat.exitRoom('r1')
  connecting.onSuccess()
  expect(joined).toEqual([])
})

test('after a break the room is joined again, and lines are heard once by the latest room', () => {
  const [earlier, now] = [vi.fn<() => void>(), vi.fn<() => void>()]
  chat.init(earlier)
  chat.init(now)
  chat.connect('token', 'r1')
  connecting.onSuccess()
  // Three signs of a standing connection, `onSuccess` and two statuses of 0, must make just two
  // joins, the first with 0 as `earlier` and the second with 50.
  for (const status of [0, 3, 0]) for (const changed of statusListeners) changed(status)
  expect(joined).toEqual([
    ['r1', 0],
    ['r1', 50],
  ])
  for (const receive of receivers) receive({})
  expect([earlier.mock.calls.length, now.mock.calls.length]).toEqual([0, 1])
})

test.each([
  [ErrorCode.TIMEOUT, '超时'],
  [ErrorCode.NOT_IN_CHATROOM, '不在聊天室中'],
  [99, 'x'],
])('a line refused with %d says why', async (code, reason) => {
  chat.init()
  const sending = chat.sendRoomText('', 'Li', 'r1')
  // Nothing is awaited before this, so the message must reach the library within the call itself.
  expect(sent[0]!.message).toEqual({ name: 'Li', contentText: 'hello RongCloud!' })
  sent[0]!.callbacks.onError(code)
  // The rejection is the bare text, not an `Error` around it.
  await expect(sending).rejects.toBe(reason)
})
