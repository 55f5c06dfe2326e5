/*
 * Turns events from the line and whole answers of the back end into changes of the room's state,
 * chat notices and strokes on the whiteboard. Events enter through `news.$emit`, which counts
 * those that touch the room's record and then runs the handler of that name. Whole answers enter
 * through `apply`. Both paths share the same two ban functions, so a ban told twice gives one
 * notice. `useRoom` takes a `changeTest` before it asks for the room, and asks again if an event
 * overtook the answer.
 */
import type { LiveReceiver } from '@/commons/network/socket-io'
import type { EnteredLive } from '@/store/activity/gensee'
import type { LiveRoomInfo } from '@/store/activity/genseeTypes'
import { type Id, sameId } from '@/store/records'
import type { LiveSessionView } from '../session/useLiveSession'
import type { Board } from './board'
import type { RoomChat } from './useRoomChat'
import { useWhiteboard } from './useWhiteboard'

interface RoomState {
  roomParams: LiveRoomInfo | undefined
  genseeAllNotTalk: boolean
  userBanned: number
}

interface Host {
  entered: EnteredLive
  room: RoomState
  session: LiveSessionView
  chat: RoomChat
  /** For the whole board. */
  ask: () => void
  /** Reads room and session anew. */
  refresh: () => void
  /** The line stands, or is broken. */
  found: () => void
  lost: () => void
}

/** Events that change what `LiveRoomInfo` tells. */
const CHANGES = ['socket-status', 'socket-camera', 'socket-global', 'socket-single']

type Ban = { userId?: Id; name?: string; banned?: number }

/** Makes of what the back end tells what the room shows. */
export function useRoomNews({ entered, room, session, chat, ask, refresh, found, lost }: Host) {
  const whiteboard = useWhiteboard(ask)

  // Only a real change gets a notice: if an event has already set the ban, a later answer saying
  // the same adds nothing.
  function banAll(isBanned: boolean): void {
    if (room.genseeAllNotTalk === isBanned) return
    room.genseeAllNotTalk = isBanned
    chat.add({ type: isBanned ? 'allNotTalk' : 'allOpenTalk' })
  }

  function ban(isBanned: boolean): void {
    if (Boolean(room.userBanned) === isBanned) return
    room.userBanned = isBanned ? 1 : 0
    chat.add({ type: isBanned ? 'notTalk' : 'openTalk' })
  }

  /** At first as it stands; later whatever was missed shows as a notice. */
  function apply(info: LiveRoomInfo): void {
    // `roomParams` tells the first answer from later ones, so it is set only at the end. A ban
    // found at first is stored silently; one that appears in a later answer, say `banAll` going
    // from 0 to 1, adds "allNotTalk".
    if (room.roomParams) {
      banAll(Boolean(info.banAll))
      ban(Boolean(info.banned))
    } else {
      room.genseeAllNotTalk = Boolean(info.banAll)
      room.userBanned = info.banned
    }
    room.roomParams = info
  }

  const change = (fields: Partial<LiveRoomInfo>) => {
    // Before the first answer there is no record to change, and the fields are dropped.
    if (room.roomParams) Object.assign(room.roomParams, fields)
  }

  const handlers: Record<string, (payload: never) => void> = {
    'socket-lost': lost,
    'socket-connect'() {
      found()
      refresh()
      whiteboard.catchUp()
    },
    'socket-update': refresh,
    'socket-status'({ status }: { status: number }) {
      // The status shows at once, while the session's full detail follows. If that read fails, the
      // new status stands.
      change({ status: Number(status) })
      session.read().catch(() => {})
    },
    'socket-camera': ({ isOpenCamera }: { isOpenCamera: number }) =>
      change({ isOpenCamera: Number(isOpenCamera) }),
    'socket-global': ({ banAll: isBanned }: { banAll: number }) =>
      banAll(Boolean(Number(isBanned))),
    'socket-single'({ userId, name, banned }: Ban) {
      // The number comes first because the text "0" would count as true: "0" becomes 0, then
      // false. A missing value becomes NaN, which is false too.
      const isBanned = Boolean(Number(banned))
      if (sameId(userId, entered.uid)) ban(isBanned)
      else chat.add({ type: isBanned ? 'otherNotTalk' : 'otherOpenTalk', name })
    },
    'socket-white': (board: Board) => whiteboard.replace(board),
    'socket-white-control': whiteboard.control,
  }
  let changes = 0
  const news: LiveReceiver = {
    $emit(event, payload = {}) {
      if (CHANGES.includes(event)) changes++
      // Events without a handler are passed over, and a missing payload is an empty object, so
      // that handlers can take it apart.
      handlers[event]?.(payload as never)
    },
  }

  return {
    news,
    whiteboard,
    apply,
    /** The returned test is true once the room has changed. */
    changeTest() {
      const before = changes
      return () => changes !== before
    },
  }
}
