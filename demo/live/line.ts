import type { Server } from 'socket.io'
import type { State } from '../kernel/kernel'

/** A demo that forgets everything keeps its lines. */
export const channels = new WeakMap<State, Server>()

/** The chat room of a session has an id of its own. */
export const chatRoomOf = (id: string) => `chat-${id}`
export const sessionOfChat = (chatRoomId = '') => chatRoomId.replace(/^chat-/, '')

/** Tells everybody in the room of a session. */
export const tell = (state: State, id: string, event: string, payload: object) =>
  channels.get(state)?.to(chatRoomOf(id)).emit(event, payload)
