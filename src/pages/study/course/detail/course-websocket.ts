import { type Socket, openSocket } from '@/commons/network/socket'

export interface CourseCallbacks {
  otherClientStudy: () => void
  /** This client has to stop: the member studies on several. */
  multipleClientStudy: () => void
  timeExpand: (amount: string) => void
}

let socket: Socket | undefined
let auth = ''
let callbacks: CourseCallbacks | undefined

/** One line for the whole app. A repeated call only changes who listens, and wakes a broken line. */
export function connect(member: { auth: string; id: string }, listeners: CourseCallbacks): void {
  callbacks = listeners
  if (socket && member.auth === auth) return socket.wake()
  disconnect()
  auth = member.auth
  socket = openSocket({
    path: `/course-study/ws/course?token=${auth}`,
    heartbeat: () => 'PING',
    onOpen: ({ send }) => send('PING'),
    onMessage: hear,
  })
}

/** With `listeners` only where nobody has taken their place. */
export function disconnect(listeners = callbacks): void {
  if (listeners !== callbacks) return
  socket?.close()
  socket = undefined
}

const EXPANSION = 'timeExpand_'

function hear(text: string) {
  if (!callbacks) return
  if (text === 'otherClientStudy') callbacks.otherClientStudy()
  if (text === 'multipleClientStudy') callbacks.multipleClientStudy()
  if (text.includes(EXPANSION)) callbacks.timeExpand(text.slice(EXPANSION.length))
}
