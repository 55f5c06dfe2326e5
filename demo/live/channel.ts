import { Server as Transport } from 'engine.io'
import { Server } from 'socket.io'
import type { State } from '../kernel/kernel'
import { channels, sessionOfChat } from './line'
import { roomOf } from './room'

/** Where clients connect to, behind a version segment in proxy mode. */
export const CHANNEL = '/ws/live/socket.io'

/** The line on which live rooms hear what happens in them. Older clients speak its third protocol. */
export function openChannel(state: State): Transport {
  const transport = new Transport({ allowEIO3: true, pingInterval: 10_000 })
  const channel = new Server({ allowEIO3: true })
  channel.bind(transport)
  channels.set(state, channel)
  channel.on('connection', (socket) => {
    const { userId, chatRoomId } = socket.handshake.query as Record<string, string>
    const id = sessionOfChat(chatRoomId)
    const isPresent = () => roomOf({ state }, id).present.has(userId!)
    if (!chatRoomId || !isPresent()) {
      state.faults.push(`live channel: "${userId}" is not in "${chatRoomId}"`)
      return void socket.disconnect(true)
    }
    void socket.join(chatRoomId)
    socket.on('heartbeat', ({ liveId }: { liveId?: string }) => {
      if (liveId !== chatRoomId) state.faults.push(`live channel: heartbeat for "${liveId}"`)
      state.live.heartbeats++
    })
    socket.on('message', ({ type }: { type?: string }) => {
      if (type === 'whiteRoom') socket.emit('whiteRoom', roomOf({ state }, id).board)
    })
  })
  return transport
}
