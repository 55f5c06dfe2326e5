import { onBeforeUnmount, reactive } from 'vue'
import { failureText, messageBox } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import { type NativeRoomNews, nativeObject } from '@/platform/shell'
import type { EnteredLive } from '@/store/activity/gensee'
import type { LiveRoomInfo } from '@/store/activity/genseeTypes'
import { store } from '@/store/store'
import { onNetworkReturn } from '@/components/view/onNetworkReturn'
import type { LiveSessionView } from '../session/useLiveSession'
import { leaveNativeRoom, startAppBusiness } from './nativeRoom'
import { useRoomChat } from './useRoomChat'
import { useRoomNews } from './useRoomNews'

type Line = typeof import('@/commons/network/socket-io')

/** A viewer's visit to a real-time room. Whatever it has opened ends with it. */
export function useRoom(entered: EnteredLive, session: LiveSessionView) {
  const { id, isSpectator } = entered
  /** Members are known by their session. */
  const viewer = { id, uid: isSpectator ? entered.uid : undefined }
  const hasShell = !isSpectator && Boolean(nativeObject('NativeBridge'))
  const room = reactive({
    isEntered: false,
    genseePlay: false,
    /** Why the room didn't open. */
    problem: '',
    roomParams: undefined as LiveRoomInfo | undefined,
    genseeAllNotTalk: false,
    userBanned: 0,
  })
  const chat = useRoomChat(entered, hasShell)
  const ask = () => line?.socketIo.onMessage({ type: 'whiteRoom' })
  const { news, whiteboard, apply } = useRoomNews({ entered, room, session, chat, ask, refresh })

  let line: Line | undefined
  /** Grows with every coming and going, so that what comes late opens nothing. */
  let visit = 0

  async function refresh(): Promise<void> {
    const own = visit
    const info = await store.dispatch('liveRtcInfo', viewer)
    if (own === visit) apply(info)
  }

  async function join(isHere: () => boolean): Promise<void> {
    await store.dispatch('joinGensee', viewer)
    // The room was left before its door had opened.
    if (!isHere()) return void store.dispatch('quitLive', viewer).catch(() => {})
    const [info, socket] = await Promise.all([
      store.dispatch('liveRtcInfo', viewer),
      import('@/commons/network/socket-io'),
    ])
    if (!isHere()) return
    apply(info)
    room.genseePlay = true
    line = socket
    line.socketVmSet(news)
    await line.socketIo.getChatInfo({ userId: entered.uid, chatRoomId: info.chatRoomId })
    if (!isHere()) return
    line.socketIo.connect()
    void chat.open(info, isHere)
  }

  async function startAppBusi(): Promise<void> {
    if (room.isEntered && !room.problem) return
    const own = ++visit
    Object.assign(room, { isEntered: true, problem: '' })
    if (hasShell) startAppBusiness(entered, session.gensee?.subject ?? '', hearNative)
    try {
      await join(() => own === visit)
    } catch (failure) {
      if (own === visit) await refused(failure)
    }
  }

  async function refused(failure: unknown): Promise<void> {
    const { componentsStatusComponentsLoadError } = texts.componentsStrings
    const reason = (await failureText(failure)) || componentsStatusComponentsLoadError
    leave()
    room.problem = reason
    // The page's own room says it in place of its picture.
    if (hasShell) void messageBox({ title: texts.commonsStrings.notice, message: reason })
  }

  function hearNative({ type, senderUserId, name, contentText }: NativeRoomNews): void {
    if (type === 'chat' && contentText) chat.say(senderUserId, name, contentText)
    if (type === 'closed') leave()
  }

  /** Ends the visit; in the shell the way in stands open again. */
  function leave(): void {
    visit++
    if (room.isEntered && hasShell) leaveNativeRoom()
    if (room.genseePlay) store.dispatch('quitLive', viewer).catch(() => {})
    line?.socketIo.disconnect(news)
    chat.close()
    room.genseePlay = false
    if (hasShell) room.isEntered = false
  }
  onBeforeUnmount(leave)
  onNetworkReturn(() => {
    if (room.isEntered && room.problem) void startAppBusi()
  })

  return { room, chat, whiteboard, hasShell, startAppBusi, leave }
}

export type LiveRoomVisit = ReturnType<typeof useRoom>
