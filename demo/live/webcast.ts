/*
 * Plays the server side of a webcast's chat and questions. A new socket first gets a fixed
 * history, then whatever other viewers of the same session send. The open sockets are kept per
 * demo state in `listeners`; `connected` adds one and its close handler takes it out again. Chat
 * and questions differ by their fields, as the page sorts them by whether `question` is there.
 */
import type { WebSocket } from 'ws'
import { english } from '../english'
import type { State } from '../kernel/kernel'
import { type Ask, type Route, type SocketRoute, open } from '../kernel/kernel'
import { readsEnglish, script } from './chat'

interface Listener {
  socket: WebSocket
  id: string
  nickName: string
}

/**
 * Keyed by the state, so two demos in one process don't hear each other, and a dropped state takes
 * its list along.
 */
const listeners = new WeakMap<State, Listener[]>()

/**
 * Times on this line are whole seconds, not milliseconds as elsewhere in the demo.
 */
const seconds = () => Math.floor(Date.now() / 1000)

/** What was said before the viewer came. */
const before = () => [
  {
    sender: '沈默',
    sendTime: seconds() - 260,
    content: '请大家先把手机调成静音，五分钟后开始演示。',
  },
  { sender: '冯子涵', sendTime: seconds() - 180, content: '画面很清楚！' },
]

/**
 * The last question bears the viewer's own name, so everybody finds one of their own still waiting
 * for an answer.
 */
const answered = (nickName: string) => [
  {
    submitor: '彭若溪',
    question: '写周报可以用大模型吗？',
    submitTime: seconds() - 200,
    answerBy: '沈默',
    answer: '可以，但请不要把客户名称和金额贴进去。',
    answerTime: seconds() - 150,
  },
  { submitor: '韩磊', question: '（已撤回）', submitTime: seconds() - 120, isCanceled: true },
  { submitor: nickName, question: '录像什么时候能看？', submitTime: seconds() - 60 },
]

/**
 * Replaces a text only if the whole of it is a key in `english`; names without an entry, numbers
 * and flags stay as they are.
 */
function translated<T extends object>(record: T): T {
  const fields = Object.entries(record).map(([name, value]) => [
    name,
    (typeof value === 'string' && english[value]) || value,
  ])
  return Object.fromEntries(fields) as T
}

function connected(socket: WebSocket, { query, state }: Ask): void {
  const { id = '', uid = '', nickName = '' } = query
  const own: Listener = { socket, id, nickName }
  // Puts a new array in place of the old one, as the close handler does, so a loop already running
  // over the list isn't disturbed.
  listeners.set(state, [...(listeners.get(state) ?? []), own])
  // Settled once per connection, and used for the history only: what viewers type is passed on
  // untranslated.
  const isForeign = readsEnglish(state, uid)
  for (const record of [...before(), ...answered(nickName)])
    socket.send(JSON.stringify(isForeign ? translated(record) : record))

  socket.on('message', (raw: Buffer) => {
    const { text, isQuestion } = JSON.parse(raw.toString()) as {
      text: string
      isQuestion?: boolean
    }
    state.live.said.push({ room: `webcast-${id}`, uid, text })
    // Sent before the message goes round. It carries no id, so the page matches it with its oldest
    // unanswered message; exactly one must go out for each message received.
    socket.send(JSON.stringify({ taken: true }))
    const said = isQuestion
      ? { submitor: nickName, question: text, submitTime: seconds() }
      : { sender: nickName, sendTime: seconds(), content: text }
    // A question goes back to its asker too, while a chat message skips the sender. The check of
    // `id` keeps the sessions apart, as the list holds the listeners of all of them.
    for (const one of listeners.get(state)!)
      if (one.id === id && (isQuestion || one !== own)) one.socket.send(JSON.stringify(said))
  })
  socket.on('close', () => {
    listeners.set(
      state,
      listeners.get(state)!.filter((one) => one !== own),
    )
  })
}

export const webcastRoutes: Route[] = [open('GET', '/demo/webcast.js', script('webcastPage.js'))]
export const webcastSockets: SocketRoute[] = [{ path: '/demo/webcast', connected }]
