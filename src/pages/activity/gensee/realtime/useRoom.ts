import { computed, nextTick, onBeforeUnmount, reactive, watch } from 'vue'
import { useRouter } from 'vue-router'
import { untilAnswered } from '@/commons/keeping/untilAnswered'
import { isOthersWord, isRefusal } from '@/commons/network/http'
import { failureText, messageBox, toast } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import { type NativeRoomNews, nativeObject } from '@/platform/shell'
import { type EnteredLive, forgetGuest } from '@/store/activity/gensee'
import type { LiveRoomInfo } from '@/store/activity/genseeTypes'
import { store } from '@/store/store'
import { onNetworkReturn } from '@/components/view/onNetworkReturn'
import type { LiveSessionView } from '../session/useLiveSession'
import { leaveNativeRoom, startAppBusiness } from './nativeRoom'
import { isRefusedStream } from './isRefusedStream'
import { useReturn } from './useReturn'
import { useRoomChat } from './useRoomChat'
import { useRoomNews } from './useRoomNews'

type Line = typeof import('@/commons/network/socket-io')

/** Whoever answers for a service that only restarts puts nobody out of the room. */
const isRefused = (failure: unknown) => isRefusal(failure) && !isOthersWord(failure)

/** Rooms in the page that their viewers have left for another screen. */
const left = new Set<string>()

/** A viewer's visit to a real-time room. Whatever it has opened ends with it. */
export function useRoom(entered: EnteredLive, session: LiveSessionView) {
  const { id, isSpectator } = entered
  const router = useRouter()
  /** Members are known by their session. */
  const viewer = { id, uid: isSpectator ? entered.uid : undefined }
  const hasShell = !isSpectator && Boolean(nativeObject('NativeBridge'))
  const key = `${entered.uid} ${id}`
  const isByStepBack = () => Boolean(router.options.history.state.forward)
  /** By a step back the member is in the room again. */
  const comesBack = left.delete(key) && isByStepBack()
  const isLecturer = computed(() => entered.isLecturer || Boolean(session.gensee?.isLecturer))
  const room = reactive({
    /**
     * "lost": the line is down, or the back end doesn't know the viewer any more, or a lecturer not yet. They
     * are on the way in.
     */
    stage: 'outside' as 'outside' | 'joining' | 'inside' | 'lost',
    /** Why the room didn't open. */
    problem: '',
    roomParams: undefined as LiveRoomInfo | undefined,
    genseeAllNotTalk: false,
    userBanned: 0,
  })
  const mayChat = computed(() => room.stage === 'inside' || room.stage === 'lost')
  const comeBack = useReturn(() => (room.stage === 'outside' ? startAppBusi() : goIn()))
  const chat = useRoomChat(entered, hasShell, lost)
  const ask = () => line?.socketIo.onMessage({ type: 'whiteRoom' })
  const { news, whiteboard, apply, changeTest } = useRoomNews({
    entered,
    room,
    session,
    chat,
    ask,
    refresh,
    lost,
    found() {
      comeBack.arrived()
      if (room.stage === 'lost') room.stage = 'inside'
    },
  })

  let line: Line | undefined
  /** Grows with every coming and going, so that what comes late opens nothing. */
  let visit = 0
  /** The back end counts the viewer among those in the room. */
  let isIn = false

  async function readRoom(): Promise<void> {
    const own = visit
    const hasChanged = changeTest()
    const info = await store.dispatch('liveRtcInfo', viewer)
    if (own !== visit) return
    // What was told meanwhile is newer than the answer.
    if (hasChanged()) await readRoom()
    else apply(info)
  }

  /** What was told while the line was down, nobody tells again. */
  function refresh(): void {
    const own = visit
    for (const read of [readRoom, session.read]) void untilAnswered(read, () => own === visit)
  }

  /**
   * The stream's address may have run out. Where it is refused the room knows another one; a stream that only broke off
   * is no question for the room, or all viewers would ask at once.
   */
  async function renewStream(tries: number): Promise<void> {
    const own = visit
    const isHere = () => own === visit
    const address = room.roomParams?.streamUrl
    // Ever more seldom: at the first, second, fourth, eighth.
    if (!address || tries & (tries - 1)) return
    const hasRunOut = await isRefusedStream(address)
    // Many hosts keep their refusals from scripts: whoever gets no word asks late, and not with all others.
    if ((hasRunOut ?? tries > 2) && isHere()) void untilAnswered(readRoom, isHere)
  }

  async function join(isHere: () => boolean): Promise<void> {
    await store.dispatch('joinGensee', viewer)
    // The room was left before its door had opened. Whoever is on the way in again must not be put out.
    if (room.stage === 'outside') return quit()
    isIn = true
    if (!isHere()) return
    const [info, socket] = await Promise.all([
      store.dispatch('liveRtcInfo', viewer),
      import('@/commons/network/socket-io'),
    ])
    if (!isHere()) return
    apply(info)
    room.stage = 'inside'
    line = socket
    line.socketVmSet(news)
    await line.socketIo.getChatInfo({ userId: entered.uid, chatRoomId: info.chatRoomId })
    if (!isHere()) return
    line.socketIo.connect()
    void chat.open(info, isHere)
  }

  const quit = () => void store.dispatch('quitLive', viewer).catch(() => {})

  async function startAppBusi(): Promise<void> {
    if (room.stage !== 'outside') return
    comeBack.stop()
    visit++
    Object.assign(room, { stage: 'joining', problem: '' })
    if (hasShell) openNative()
    await goIn()
  }

  let openings = 0
  function openNative(): void {
    const own = ++openings
    const host = { ...entered, isLecturer: isLecturer.value }
    startAppBusiness(host, session.gensee?.subject ?? '', (news) => {
      // That the room before has closed ends nothing.
      if (own === openings) hearNative(news)
    })
  }
  /** The visit goes on meanwhile, with its chat and whiteboard. */
  function reopenNative(): void {
    openings++
    leaveNativeRoom()
    openNative()
  }

  async function goIn(): Promise<void> {
    const own = ++visit
    const isHere = () => own === visit
    try {
      // Nobody else tells of the session's end while the line is down.
      if (room.stage === 'lost') await session.read()
      await nextTick()
      if (isHere()) await join(isHere)
    } catch (failure) {
      if (!isHere()) return
      const isAgain = !isRefused(failure)
      // The lecturer begins the session in the phone's room, and may be let in here only then.
      const isEarly = session.gensee?.status === 1
      const stays = isAgain ? hasShell || room.stage === 'lost' : hasShell && isEarly
      if (!stays) return refused(failure)
      room.stage = 'lost'
      if (isAgain) comeBack.soon()
    }
  }
  watch(
    () => session.gensee?.status,
    (status) => status === 2 && room.stage === 'lost' && comeBack.now(),
  )

  function lost(): void {
    if (room.stage !== 'inside') return
    room.stage = 'lost'
    comeBack.soon()
  }

  async function refused(failure?: unknown): Promise<void> {
    const own = visit
    const { componentsStatusComponentsLoadError } = texts.componentsStrings
    const reason = (await failureText(failure)) || componentsStatusComponentsLoadError
    if (own !== visit) return
    leave()
    if (isSpectator && isRefused(failure)) return askForKey(reason)
    room.problem = reason
    // The page's own room says it in place of its picture.
    if (hasShell) void messageBox({ title: texts.commonsStrings.notice, message: reason })
    else if (!isRefused(failure)) comeBack.soon()
  }

  /** The back end doesn't know this guest any more: the session's page lets them in anew. */
  async function askForKey(reason: string): Promise<void> {
    forgetGuest()
    void toast(reason)
    const query = { genseeflag: 1, shareFrom: 'outside' }
    await router.replace({ name: 'activity-gensee-share', params: { id }, query })
  }

  function hearNative({ type, senderUserId, name, contentText }: NativeRoomNews): void {
    if (type === 'chat' && contentText) chat.say(senderUserId, name, contentText)
    if (type === 'closed') leave()
    if (type === 'failed' && room.stage !== 'outside') void refused()
  }

  /** Ends the visit; the way in stands open again. */
  function leave(): void {
    visit++
    comeBack.stop()
    if (room.stage !== 'outside' && hasShell) leaveNativeRoom()
    if (isIn) quit()
    isIn = false
    line?.socketIo.disconnect(news)
    chat.close()
    room.stage = 'outside'
  }
  /** A closed tab ends without a word; a page that only rests comes back as it was. */
  const onHide = () => mayChat.value && quit()
  const onShow = ({ persisted }: PageTransitionEvent) => persisted && lost()
  window.addEventListener('pagehide', onHide)
  window.addEventListener('pageshow', onShow)
  onBeforeUnmount(() => {
    window.removeEventListener('pagehide', onHide)
    window.removeEventListener('pageshow', onShow)
    // The phone's own room opens by a tap alone, and so does one that the member went back from.
    if (room.stage !== 'outside' && !hasShell && !isByStepBack()) left.add(key)
    leave()
  })
  onNetworkReturn(() => {
    if (room.stage === 'lost') comeBack.now()
    else if (room.problem) void startAppBusi()
  })

  return {
    room,
    mayChat,
    isLecturer,
    chat,
    whiteboard,
    hasShell,
    comesBack,
    startAppBusi,
    reopenNative,
    renewStream,
    leave,
  }
}

export type LiveRoomVisit = ReturnType<typeof useRoom>
