/*
 * Runs the chat of live rooms over web sockets. A client connects with a token, joins rooms and
 * sends messages; taken decides on each request, and spread stores a message and passes it to the
 * other listeners in its room. Lines, histories and running talks are held weakly by State, so
 * each state has its own and they can go when it goes. A timer adds scripted remarks by the same
 * path.
 */
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import type { WebSocket } from 'ws'
import { english } from '../english'
import type { State } from '../kernel/kernel'
import { type Ask, type Route, type SocketRoute, Reply, open } from '../kernel/kernel'
import { chatRoomOf, sessionOfChat } from './line'
import { roomOf } from './room'

/** What colleagues say in the great session, one line after the other. */
const talk: [name: string, text: string][] = [
  ['emma', 'Good afternoon from the design team!'],
  ['zhengkai', '华东这边二十多位同事一起在看。'],
  ['sunwanqing', '讲义会后会放到“直播资源”里。'],
  ['hanlei', '质量目标按产线拆分吗？'],
  ['wuyutong', '人才这一部分很期待。'],
  ['dongchen', '这张图能再讲一遍吗？'],
  ['tangxiaoou', '客户回访的数据很有说服力。'],
  ['luzhiyuan', '安全指标也请一起讲讲，谢谢！'],
]
const PAUSE = 7000

/**
 * One open connection. Rooms belong to the line, not to the member, so each connection has to join
 * for itself.
 */
interface Line {
  socket: WebSocket
  uid: string
  rooms: Set<string>
}

interface Message {
  senderUserId: string
  targetId: string
  messageType: string
  messageUId: string
  sentTime: number
  content: { name: string; contentText: string }
}

const linesOf = new WeakMap<State, Line[]>()
/** What was said in the rooms, oldest first. */
const histories = new WeakMap<State, Message[]>()

/**
 * States whose scripted talk is running; keeps a second listener from starting another timer.
 */
const talking = new WeakSet<State>()

export const readsEnglish = ({ home, account }: State, uid: string) =>
  [...home.readers].some((token) => account.sessions.get(token)?.member.id === uid)

function tell(state: State, { socket, uid }: Line, message: Message): void {
  const { name, contentText } = message.content
  // Translated for each listener on sending, so the history keeps the original. Text without an
  // English entry goes out unchanged.
  const foreign = { name: english[name] ?? name, contentText: english[contentText] ?? contentText }
  const content = readsEnglish(state, uid) ? foreign : message.content
  socket.send(JSON.stringify({ ...message, content }))
}

function spread(state: State, message: Message): void {
  // Stored before it is sent, and even if nobody listens, so that later joiners can ask for it.
  histories.set(state, [...(histories.get(state) ?? []), message])
  for (const line of linesOf.get(state) ?? [])
    if (line.rooms.has(message.targetId) && line.uid !== message.senderUserId)
      tell(state, line, message)
}

let count = 0
const written = (uid: string, room: string, content: Message['content']): Message => ({
  senderUserId: uid,
  targetId: room,
  messageType: 'PersonMessage',
  messageUId: `message-${++count}`,
  sentTime: Date.now(),
  content,
})

/** As long as somebody listens, and there is something left to say. */
function startTalk(state: State, room: string): void {
  if (room !== chatRoomOf('live-1') || talking.has(state)) return
  talking.add(state)
  let next = 0
  const timer = setInterval(() => {
    const isHeard = linesOf.get(state)?.some(({ rooms }) => rooms.has(room))
    // The && moves next on only while somebody listens. Otherwise name is undefined, no member
    // matches and nothing is said.
    const [name, contentText] = (isHeard && talk[next++]) || []
    const who = state.account.members.find((one) => one.name === name)
    // Whoever is here speaks for themselves.
    if (who && !roomOf({ state }, 'live-1').present.has(who.id))
      spread(state, written(who.id, room, { name: who.fullName, contentText: contentText! }))
    // After the last remark next equals talk.length, so the timer ends in that same tick. It also
    // ends once nobody listens; a later join then begins again with the first remark.
    if (next < talk.length && isHeard) return
    clearInterval(timer)
    talking.delete(state)
  }, PAUSE)
  // Lets the process exit while a talk is still running.
  timer.unref()
}

interface Request {
  id: number
  do: 'join' | 'quit' | 'send'
  room: string
  /** How many earlier lines one wants to hear. */
  earlier?: number
  content?: Message['content']
}

/**
 * Gives back an error, the sent message or nothing; connected spreads the result into its answer,
 * where undefined adds no fields.
 */
function taken(state: State, line: Line, request: Request) {
  const { uid, rooms } = line
  const { room, content, earlier = 0 } = request
  if (request.do === 'quit') return void rooms.delete(room)
  const { present, banned } = roomOf({ state }, sessionOfChat(room))
  if (request.do === 'join') {
    // Joining the chat requires being present in the live room already.
    if (!present.has(uid)) return { error: 'UNKNOWN' }
    rooms.add(room)
    const history = (histories.get(state) ?? []).filter(({ targetId }) => targetId === room)
    // A plain slice(-0) would give the whole history, hence the test for 0. With earlier at 2, the
    // last two messages go out, ahead of the answer to the join.
    for (const message of earlier ? history.slice(-earlier) : []) tell(state, line, message)
    return startTalk(state, room)
  }
  if (!rooms.has(room)) return { error: 'NOT_IN_CHATROOM' }
  // Checked for each message, so a ban also stops somebody who has already joined.
  if (banned.has(uid)) return { error: 'REJECTED_BY_BLACKLIST' }
  const message = written(uid, room, content!)
  state.live.said.push({ room, uid, text: content!.contentText })
  spread(state, message)
  return { message }
}

function connected(socket: WebSocket, { query, state }: Ask): void {
  // The token 'chat member-1' gives the uid 'member-1'; anything else is refused and the socket
  // closed.
  const [, uid] = /^chat (.+)$/.exec(query.token ?? '') ?? []
  if (!uid) {
    socket.send(JSON.stringify({ refused: true }))
    return socket.close()
  }
  const line: Line = { socket, uid, rooms: new Set() }
  linesOf.set(state, [...(linesOf.get(state) ?? []), line])
  socket.on('message', (raw: Buffer) => {
    const request = JSON.parse(raw.toString()) as Request
    socket.send(JSON.stringify({ id: request.id, ...taken(state, line, request) }))
  })
  socket.on('close', () => {
    // Compares the line itself, so other connections of the same member stay.
    linesOf.set(
      state,
      linesOf.get(state)!.filter((one) => one !== line),
    )
  })
  socket.send(JSON.stringify({ userId: uid }))
}

/**
 * The file is looked up beside this module and read anew for each request.
 */
export const script = (name: string) => () =>
  new Reply(
    'text/javascript; charset=utf-8',
    readFileSync(fileURLToPath(new URL(name, import.meta.url))),
  )

export const chatRoutes: Route[] = [open('GET', '/demo/chat.js', script('chatPage.js'))]
export const chatSockets: SocketRoute[] = [{ path: '/demo/chat', connected }]
