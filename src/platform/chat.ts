import { addAsset } from './assets'

/* What the client uses of the messaging service's web library, which brings these globals to the page. */

export interface ChatMessage {
  content?: { name?: string; contentText?: string; content?: string }
  /** Who wrote it, by the id in the room. */
  senderUserId?: string
  /** The chat room. */
  targetId?: string
  messageUId?: string
  sentTime?: number
}

interface Callbacks<Done = unknown> {
  onSuccess: (done: Done) => void
  onError: (code: number) => void
}

type CustomMessage = new (fields: Record<string, string>) => object

interface ChatClient {
  joinChatRoom(room: string, earlierMessages: number, callbacks: Callbacks): void
  quitChatRoom(room: string, callbacks: Callbacks): void
  sendMessage(type: number, room: string, message: object, callbacks: Callbacks<ChatMessage>): void
}

export interface RongIMClient {
  init(key: string): void
  getInstance(): ChatClient
  setConnectionStatusListener(listener: { onChanged: (status: number) => void }): void
  setOnReceiveMessageListener(listener: { onReceived: (message: ChatMessage) => void }): void
  connect(token: string, callbacks: Callbacks<string> & { onTokenIncorrect: () => void }): void
  registerMessageType(type: string, objectName: string, tag: object, fields: string[]): void
  RegisterMessage: Record<string, CustomMessage>
}

export interface RongIMLib {
  ConversationType: { CHATROOM: number }
  ConnectionStatus: { CONNECTED: number }
  ErrorCode: Record<
    | 'TIMEOUT'
    | 'UNKNOWN'
    | 'REJECTED_BY_BLACKLIST'
    | 'NOT_IN_DISCUSSION'
    | 'NOT_IN_GROUP'
    | 'NOT_IN_CHATROOM',
    number
  >
  MessageTag: new (isCounted: boolean, isStored: boolean) => object
}

interface ChatGlobals {
  RongIMLib: RongIMLib
  RongIMClient: RongIMClient
}

export const chatGlobals = (): Partial<ChatGlobals> => window as Partial<ChatGlobals>

/** Brings the library to the page. False: this deployment has none. */
export async function loadChat(): Promise<boolean> {
  if (chatGlobals().RongIMClient) return true
  const { chatScript } = window.deployment
  if (!chatScript) return false
  await addAsset('script', { src: chatScript })
  return Boolean(chatGlobals().RongIMClient)
}
