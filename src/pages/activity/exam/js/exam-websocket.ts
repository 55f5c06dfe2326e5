import { type Socket, openSocket } from '@/commons/network/socket'

export interface ExamCallbacks {
  /** An administrator has ended the exam. */
  submitPaper: () => void
  /** The whole text: "timeExpand_" and the minutes. */
  timeExpand: (text: string) => void
  /** The exam is open on another client. */
  mutipleClientLogin: () => void
  /** The line is open, for the first time or again. */
  onLine?: () => void
  /** Asked after a broken line: another client that goes on would be told to stop. */
  mayReturn?: () => Promise<boolean>
}

export interface Examinee {
  /** As in the request header `Authorization`. */
  auth?: string
  /** The exam's. */
  id: string
}

let socket: Socket | undefined
let examinee: Examinee = { id: '' }
let callbacks: ExamCallbacks

/** Every exam gets a line of its own, so that no late word about one ends the next. */
export function connect({ auth = '', id }: Examinee, listeners: ExamCallbacks): void {
  callbacks = listeners
  if (socket && examinee.id === id && examinee.auth === auth) return socket.wake()
  disconnect()
  examinee = { auth, id }
  socket = openSocket({
    path: '/exam/ws/exam',
    heartbeat: () => frame({ PING: 'PING' }),
    onOpen: ({ send }) => {
      send(frame())
      callbacks.onLine?.()
    },
    onMessage: hear,
    persistent: true,
    mayReturn: listeners.mayReturn,
  })
}

export function disconnect(): void {
  socket?.close()
  socket = undefined
}

export const answers = async (): Promise<boolean> => (await socket?.answers()) ?? false

function frame(more = {}): string {
  const { auth, id } = examinee
  return JSON.stringify({
    headers: auth ? { Authorization: auth } : {},
    url: '',
    id: String(Date.now()),
    data: { examId: id, ...more },
  })
}

function hear(text: string) {
  if (text === 'submitPaper') callbacks.submitPaper()
  if (text.includes('timeExpand_')) callbacks.timeExpand(text)
  if (text === 'mutipleClientLogin') callbacks.mutipleClientLogin()
}
