import { type ChatMessage, type RongIMClient, type RongIMLib, chatGlobals } from '@/platform/chat'

/* The chat rooms of the real-time live sessions. */

const MESSAGE = 'PersonMessage'

let library: RongIMLib | undefined
let client: RongIMClient | undefined
let messageHandler: ((message: ChatMessage) => void) | undefined
let listening: RongIMClient | undefined
/** The room that the viewer is in or on the way to. */
let wanted = ''
let stage: 'out' | 'joining' | 'joined' | 'lost' = 'out'
let waiting: (() => void)[] = []

/** Takes the library that stands on the page. `onMessage` hears all that comes, from any room. */
export function init(onMessage?: (message: ChatMessage) => void): void {
  library = client = undefined
  messageHandler = onMessage
  const globals = chatGlobals()
  if (!globals.RongIMLib || !globals.RongIMClient) throw new Error('no messaging service')
  library = globals.RongIMLib
  client = globals.RongIMClient
  register()
  // The service adds listeners; a second one would hear every line again.
  if (listening === client) return
  client.init(window.deployment.chatKey)
  listening = client
  client.setConnectionStatusListener({ onChanged: statusChanged })
  client.setOnReceiveMessageListener({ onReceived: (message) => messageHandler?.(message) })
}

/** Others' lines are understood only when this is known. */
function register(): void {
  const tag = new library!.MessageTag(true, true)
  client!.registerMessageType(MESSAGE, 's:person', tag, ['name', 'contentText'])
}

function statusChanged(status: number): void {
  const isConnected = status === library?.ConnectionStatus.CONNECTED
  // After a break the service has forgotten who was in the room.
  if (isConnected && stage === 'lost') join(wanted, MISSED)
  else if (!isConnected && stage !== 'out') stage = 'lost'
}

/** How many lines to ask for after a break: as many as the service gives. */
const MISSED = 50

export function connect(token: string, roomId: string, callback?: () => void): void {
  const earlier = wanted === roomId ? MISSED : 0
  wanted = roomId
  stage = 'out'
  client?.connect(token, {
    onSuccess() {
      if (wanted !== roomId) return
      callback?.()
      join(roomId, earlier)
    },
    onTokenIncorrect: () => console.warn('chat: token refused'),
    onError: (code) => console.warn('chat: not connected', code),
  })
}

function join(roomId: string, earlier: number): void {
  stage = 'joining'
  client!.getInstance().joinChatRoom(roomId, earlier, {
    onSuccess() {
      if (wanted !== roomId) return leave(roomId)
      stage = 'joined'
      for (const goOn of waiting.splice(0)) goOn()
    },
    onError(code) {
      stage = 'lost'
      console.warn('chat: not joined', code)
    },
  })
}

const RETURN = 8000

/** Resolves when the viewer is in the room, or should have been long ago. */
export const whenJoined = (): Promise<void> =>
  new Promise((resolve) => {
    if (stage === 'joined') return resolve()
    waiting.push(resolve)
    setTimeout(resolve, RETURN)
  })

export function exitRoom(roomId: string): void {
  if (wanted === roomId) {
    wanted = ''
    stage = 'out'
    waiting = []
  }
  leave(roomId)
}

const ignored = () => {}
const leave = (roomId: string): void =>
  client?.getInstance().quitChatRoom(roomId, { onSuccess: ignored, onError: ignored })

/** Longer than the service itself waits. */
const PATIENCE = 20_000

/** Rejects with a text that names the cause. */
export function sendRoomText(text: string, name: string, roomId: string): Promise<ChatMessage> {
  return new Promise((resolve, reject) => {
    if (!library || !client) throw refusal()
    register()
    const Message = client.RegisterMessage[MESSAGE]!
    const message = new Message({ name, contentText: text || 'hello RongCloud!' })
    const late = setTimeout(() => reject(refusal(library!.ErrorCode.TIMEOUT)), PATIENCE)
    client.getInstance().sendMessage(library.ConversationType.CHATROOM, roomId, message, {
      onSuccess(sent) {
        clearTimeout(late)
        resolve(sent)
      },
      onError(code) {
        clearTimeout(late)
        reject(refusal(code))
      },
    })
  })
}

function refusal(code?: number): string {
  const codes = library?.ErrorCode
  if (!codes) return 'x'
  const causes = new Map([
    [codes.TIMEOUT, '超时'],
    [codes.UNKNOWN, '未知错误'],
    [codes.REJECTED_BY_BLACKLIST, '在黑名单中，无法向对方发送消息'],
    [codes.NOT_IN_DISCUSSION, '不在讨论组中'],
    [codes.NOT_IN_GROUP, '不在群组中'],
    [codes.NOT_IN_CHATROOM, '不在聊天室中'],
  ])
  return causes.get(code!) ?? 'x'
}
