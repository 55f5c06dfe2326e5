/*
 * Keeps one current socket per member and exam, and lets an administrator act on a running attempt
 * through it. A socket enters the shared channels map once a frame names a session that has not
 * ended and an exam. administer finds it under the same key, moves the end if asked to, passes the
 * message on and reports whether a client was connected.
 */
import type { WebSocket } from 'ws'
import { type Ask, type Route, type SocketRoute, Refusal, open } from '../kernel/kernel'
import { required } from '../kernel/refusals'
import { MINUTE, isRunning, planOf, standingOf } from './attempts'

interface Frame {
  headers?: { Authorization?: string }
  data?: { examId?: string; PING?: string }
}

/** A client says who it is and what it answers in its first frame. */
function connected(socket: WebSocket, { state }: Ask): void {
  let key = ''
  socket.on('message', (raw: Buffer) => {
    const { headers, data } = JSON.parse(raw.toString()) as Frame
    // Pings are answered before the session check, so they need no token.
    if (data?.PING) return socket.send('PANG')
    const token = headers?.Authorization?.replace(/^Bearer__/, '') ?? ''
    const session = state.account.sessions.get(token)
    if (!session || session.endedBy || !data?.examId) {
      state.faults.push('exam channel: a first frame without a session or an exam')
      return socket.close(1008)
    }
    key = `${session.member.id} ${data.examId}`
    const { channels } = state.exam
    const other = channels.get(key)
    if (other && other !== socket) other.send('mutipleClientLogin')
    channels.set(key, socket)
  })
  socket.on('close', () => {
    // An older socket that closes late must not remove the newer one stored under the same key.
    if (state.exam.channels.get(key) === socket) state.exam.channels.delete(key)
  })
}

/** What an administrator does to somebody's exam: "submitPaper", or "timeExpand_10" for ten minutes. */
function administer(ask: Ask) {
  const { username, examId, message } = required(ask.body, 'username', 'examId', 'message')
  const who = ask.state.account.members.find(({ name }) => name === username)
  const plan = planOf(ask, examId)
  const attempt = who && standingOf(ask, plan, who.id).attempts.at(-1)
  if (!isRunning(attempt)) throw new Refusal(30148)
  const channel = ask.state.exam.channels.get(`${attempt.memberId} ${examId}`)
  const [, minutes] = /^timeExpand_(\d+)$/.exec(message) ?? []
  if (minutes) {
    attempt.endTime += Number(minutes) * MINUTE
    // An open channel carries the news itself. Without one, the flag makes submit answer the next
    // automatic save with status 3 and the new end.
    attempt.isExtended = !channel
  }
  channel?.send(message)
  return { isConnected: Boolean(channel), endTime: attempt.endTime }
}

export const channelRoutes: Route[] = [open('POST', '/demo/exam', administer)]

export const channelSockets: SocketRoute[] = [{ path: '/api/v1/exam/ws/exam', connected }]
