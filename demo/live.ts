import type { Route, SocketRoute } from './kernel/kernel'
import { chatRoutes, chatSockets } from './live/chat'
import { detailRoutes } from './live/details'
import { entryRoutes } from './live/entry'
import { type Room, roomRoutes } from './live/room'
import { createSessions } from './live/sessions'
import { streamRoutes } from './live/stream'
import { webcastRoutes, webcastSockets } from './live/webcast'

export const createState = () => ({
  sessions: createSessions(Date.now()),
  rooms: new Map<string, Room>(),
  /** Outside viewers by the ids that the key check gave them. */
  guests: new Map<string, { sessionId: string; name: string }>(),
  /** "member session" */
  subscribed: new Set<string>(),
  /** Who has been in which session: "member session" */
  visitors: new Set<string>(),
  watched: [] as { memberId: string; genseeId: string; recordId: string }[],
  /** What was said in the rooms, by whom. */
  said: [] as { room: string; uid: string; text: string }[],
  heartbeats: 0,
})

export const routes: Route[] = [
  ...entryRoutes,
  ...detailRoutes,
  ...roomRoutes,
  ...streamRoutes,
  ...chatRoutes,
  ...webcastRoutes,
]

export const sockets: SocketRoute[] = [...chatSockets, ...webcastSockets]
