import { ref } from 'vue'
import { texts } from '@/i18n'
import { type ChatMessage, loadChat } from '@/platform/chat'
import type { EnteredLive } from '@/store/activity/gensee'
import type { LiveRoomInfo } from '@/store/activity/genseeTypes'
import { useChatDraft } from '../chat/useChatDraft'
import { useChatLines } from '../chat/useChatLines'
import type { LiveChatEntry } from './chatEntry'
import { sayInNativeRoom } from './nativeRoom'

/** How the messaging service begins its word about a ban. */
const BANNED = '在黑名单中'

/** Lines that were shown, and when the first one of each viewer's last visit was sent. They outlast a step aside. */
const known = new Set<string>()
const begun = new Map<string, number>()

/** The chat of a real-time room: by the messaging service, or in the shell by the phone's own room. */
export function useRoomChat({ id, uid }: EnteredLive, hasShell: boolean, lost: () => void) {
  const key = `${uid} ${id}`
  // The phone's own room may tell all anew.
  const { lines: publicChats, add } = useChatLines<LiveChatEntry>(hasShell ? '' : key)
  const isOff = ref(false)
  const { message, isSending, deliver } = useChatDraft('live-chat', id)
  let hasHeard = false
  let service: typeof import('@/commons/network/rongyu') | undefined
  let room: LiveRoomInfo | undefined

  const say = (
    nickName: string | undefined,
    uname: string | undefined,
    content: string,
    isOwn = false,
  ) => add({ type: 'default', nickName, uname, content }, isOwn)

  /**
   * After a break the service repeats the latest lines. False: this one is shown, or was missed before the visit, and
   * would stand below later ones.
   */
  function isNew({ messageUId, sentTime = Date.now() }: ChatMessage): boolean {
    if (sentTime < (begun.get(key) ?? 0) || (messageUId && known.has(messageUId))) return false
    if (!hasHeard) begun.set(key, sentTime)
    hasHeard = true
    if (messageUId) known.add(messageUId)
    return true
  }

  function received(message: ChatMessage): void {
    const { content, senderUserId, targetId } = message
    const text = content?.contentText ?? content?.content
    if (!text || targetId !== room?.chatRoomId || !isNew(message)) return
    say(senderUserId, content?.name, text)
  }

  /** `isHere`: the visit that asked for it still lasts. */
  async function open(info: LiveRoomInfo, isHere: () => boolean): Promise<void> {
    room = info
    if (hasShell) return
    try {
      const [client, hasService] = await Promise.all([
        import('@/commons/network/rongyu'),
        loadChat(),
      ])
      if (!isHere()) return
      isOff.value = !hasService
      if (!hasService) return
      service = client
      client.init(received)
      client.connect(info.chatToken, info.chatRoomId)
    } catch (error) {
      console.warn('chat:', error)
      if (isHere()) isOff.value = true
    }
  }

  function close(): void {
    if (room) service?.exitRoom(room.chatRoomId)
    service = room = undefined
  }

  async function send(text: string): Promise<void> {
    if (hasShell) await sayInNativeRoom(text)
    else {
      await service!.whenJoined()
      const sent = await service!.sendRoomText(text, room!.userName, room!.chatRoomId)
      // Some services send one's own lines back, and that may come first.
      if (sent && !isNew(sent)) return
    }
    say(uid, room?.userName, text, true)
  }

  function reasonOf(failure: unknown): string {
    const causes = Object.entries(texts.liveStrings.causes)
    const reason = causes.find(([cause]) => String(failure).startsWith(cause))?.[1]
    // The next attempt finds the room joined again, unless the viewer is known there and may not chat.
    if (!String(failure).startsWith(BANNED)) lost()
    return reason ?? texts.liveStrings.notSent
  }

  return {
    publicChats,
    isOff,
    message,
    isSending,
    add,
    say,
    open,
    close,
    chatMessage: (text: string) => deliver(() => send(text), reasonOf),
  }
}

export type RoomChat = ReturnType<typeof useRoomChat>
