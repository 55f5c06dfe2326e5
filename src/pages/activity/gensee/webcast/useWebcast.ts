/*
 * Holds the chat and questions of one webcast and keeps its line open while the session is live.
 * The line comes from the phone's plugin inside the shell and from the web channel elsewhere.
 * `open` and `close` follow `isLive`, the return of the network and the unmounting of the
 * component, and share `line` and `isOver`. What arrives on the line, and what the member sends to
 * the chat, ends up in the lists returned here.
 */
import { onBeforeUnmount, ref, watch } from 'vue'
import { toast } from '@/commons/screen/feedback'
import { memberKnown } from '@/commons/session/memberKnown'
import { rootVm } from '@/commons/session/setVm'
import { texts } from '@/i18n'
import {
  type WebcastChatEntry,
  type WebcastLine,
  type WebcastQaEntry,
  webcastChannel,
} from '@/platform/webcast'
import { onNetworkReturn } from '@/components/view/onNetworkReturn'
import type { EnteredLive } from '@/store/activity/gensee'
import { useChatDraft } from '../chat/useChatDraft'
import { useChatLines } from '../chat/useChatLines'
import { nativeWebcast, sayNotOpened } from './nativeWebcast'

/** Chat and questions of a webcast, as long as it is live. */
export function useWebcast({ id, uid }: EnteredLive, hasShell: boolean, isLive: () => boolean) {
  const { lines: publicChats, add: addChat } = useChatLines<WebcastChatEntry>()
  const { lines: queChats, add: addQuestion } = useChatLines<WebcastQaEntry>()
  const genseePlay = ref(false)
  const nickName = ref('')
  const chat = useChatDraft('webcast-chat', id)
  const questions = useChatDraft('webcast-question', id)
  let line: WebcastLine | undefined
  let isOver = false

  function failed(): void {
    close()
    sayNotOpened()
  }

  async function open(): Promise<void> {
    const channel = hasShell ? nativeWebcast(failed) : await webcastChannel()
    // The others see the name that the member comes with until they leave.
    await memberKnown()
    nickName.value = rootVm.global.currentUser?.fullName ?? ''
    // Checked only after the waits above, as in the meantime the session may have ended, the
    // component may be gone or another call may have opened the line. A second line would leave
    // the first one unclosed.
    if (!channel || line || isOver || !isLive()) return
    line = channel.open(
      { id, uid, nickName: nickName.value },
      {
        chat: (entry) => addChat(entry),
        question: (entry) => addQuestion(entry),
      },
    )
    genseePlay.value = true
  }

  // May be called with no line open, as on the first run of the watcher for a session that isn't
  // live.
  function close(): void {
    genseePlay.value = false
    line?.close()
    line = undefined
  }

  const join = () => void open().catch(() => {})
  function reopen(): void {
    close()
    join()
  }
  watch(isLive, (isOpen) => (isOpen ? join() : close()), { immediate: true })
  // Does nothing if a line is still held: `open` stops at its check. `reopen` closes first and so
  // gets a new one.
  onNetworkReturn(join)
  onBeforeUnmount(() => {
    // Comes first, so that an `open` still waiting gives up instead of opening a line after the
    // unmounting.
    isOver = true
    close()
  })

  const chatMessage = (text: string) =>
    chat.deliver(async () => {
      // Awaited before the line is added, so a message that couldn't be sent doesn't show up in
      // the list.
      await line!.sendChat(text)
      // `&` goes first, or the `&` of a fresh `&lt;` would be escaped again. In the shell "a<b" is
      // listed as "a&lt;b"; elsewhere the text is listed as typed.
      const content = text.replaceAll('&', '&amp;').replaceAll('<', '&lt;')
      const sendTime = Math.floor(Date.now() / 1000)
      addChat({ sender: nickName.value, sendTime, content: hasShell ? content : text }, true)
    })

  async function queMessage(text: string): Promise<void> {
    const isSent = await questions.deliver(() => line!.sendQuestion(text))
    if (isSent) void toast(texts.activityStrings.gensee.sendQueRes)
  }

  return {
    publicChats,
    queChats,
    genseePlay,
    nickName,
    chat,
    questions,
    chatMessage,
    queMessage,
    reopen,
  }
}

export type Webcast = ReturnType<typeof useWebcast>
