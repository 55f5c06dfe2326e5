import io from 'socket.io-client'
import { getLocalBackendUrl } from '../addresses/globalMethods'
import { switchedSite } from '@/commons/addresses/switchedSite'

/** Who listens to which room. */
export interface LiveChatInfo {
  userId: string
  /** The live id of the heartbeat, too. */
  chatRoomId: string
}

export interface LiveReceiver {
  $emit: (event: string, payload?: unknown) => void
}

/** What the back end tells, and how the room hears it. */
const EVENTS = {
  join: 'socket-join',
  leave: 'socket-leave',
  statusChange: 'socket-status',
  globalChat: 'socket-global',
  singleChat: 'socket-single',
  camera: 'socket-camera',
  whiteRoom: 'socket-white',
  whiteControl: 'socket-white-control',
  event: 'socket-update',
} as const

/** After every connection: what happened before it is to be asked for. */
const CONNECTED = 'socket-connect'
/** It broke, or could not be opened. */
const LOST = 'socket-lost'

const ENGINE = '/ws/live/socket.io'

let socket: SocketIOClient.Socket | undefined
let chatInfo: LiveChatInfo = { userId: '', chatRoomId: '' }
let receiver: LiveReceiver | undefined

export function socketVmSet(screen: LiveReceiver): void {
  receiver = screen
}

/** The one line on which the back end tells an open live room what happens in it. */
export const socketIo = {
  getChatInfo(info: LiveChatInfo): Promise<LiveChatInfo> {
    chatInfo = info
    return Promise.resolve(info)
  },

  connect(): void {
    socketIo.disconnect()
    const { userId, chatRoomId } = chatInfo
    const { origin, path } = address()
    const options = {
      path,
      transports: ['websocket', 'polling'],
      pingInterval: 30_000,
      pingTimeout: 60_000,
      reconnection: true,
      forceNew: true,
    }
    const line = io(`${origin}/?${new URLSearchParams({ userId, chatRoomId })}`, options)
    socket = line
    const tell = (event: string) => (payload?: unknown) => {
      if (socket === line) receiver?.$emit(event, payload)
    }
    for (const [event, heard] of Object.entries(EVENTS)) line.on(event, tell(heard))
    line.on('connect', tell(CONNECTED))
    for (const event of ['disconnect', 'connect_error']) line.on(event, tell(LOST))
    // Some proxies refuse web sockets, and some servers take nothing else: the next try begins with the other way.
    line.on('connect_error', () => {
      const { opts } = line.io
      opts.transports = opts.transports!.toReversed()
    })
    line.on('pong', () => line.emit('heartbeat', { liveId: chatRoomId }))
    window.addEventListener('online', renew)
  },

  /** Does nothing for a room whose place another one has taken. */
  disconnect(screen: LiveReceiver | undefined = receiver): void {
    if (screen !== receiver) return
    window.removeEventListener('online', renew)
    const former = socket
    // Its end is no news any more.
    socket = undefined
    former?.close()
  },

  onMessage(data: unknown): void {
    socket?.emit('message', data)
  },
}

/** A phone that changed its network would learn only from a missing pong that the old line is dead. */
function renew(): void {
  const { engine } = (socket?.io ?? {}) as { engine?: { close: () => void } }
  if (socket?.connected) engine?.close()
}

/** The client takes a path behind the host for a name of its own: the version segment leads the engine's. */
function address(): { origin: string; path: string } {
  const { origin, pathname } = new URL(switchedSite(getLocalBackendUrl()), window.location.href)
  return { origin, path: `${pathname}/${ENGINE}`.replace(/\/{2,}/g, '/') }
}
