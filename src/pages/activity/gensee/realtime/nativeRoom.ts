/*
 * Starts, leaves and talks in the room that the shell runs, all through one plugin whose calls
 * differ by the number at the end of their parameters. Starting takes a callback, since chat
 * lines, closing and failure reach `useRoom` through it one after another. A sent text is a
 * promise instead, and the chat shows the member's own line once it resolves.
 */
import { startPlugin } from '@/commons/plugin/plugins'
import { toldRecord } from '@/commons/plugin/toldRecord'
import type { NativeRoomNews } from '@/platform/shell'
import type { EnteredLive } from '@/store/activity/gensee'
import { taken } from '../chat/taken'

/* The phone's own room, which brings picture and sound. */

export function startAppBusiness(
  { id, uid, isLecturer, playTerminal }: EnteredLive,
  subject: string,
  heard: (news: NativeRoomNews) => void,
): void {
  const room = { id, uid, isLecturer, playTerminal, subject }
  // News that yields no record becomes an empty one, because the listener takes its fields apart
  // without a check.
  const hear = (news: unknown) => heard(toldRecord<NativeRoomNews>(news) ?? {})
  startPlugin('qnrtcBusiness', {
    androidParams: [room, 20],
    iosParams: [room, 20],
    androidSuc: hear,
    iosSuc: hear,
    androidFailed: () => heard({ type: 'failed' }),
    iosFailed: () => heard({ type: 'failed' }),
  })
}

export const leaveNativeRoom = () =>
  startPlugin('qnrtcBusiness', { androidParams: [1], iosParams: [1] })

export const sayInNativeRoom = (text: string): Promise<void> =>
  taken((said, refused) =>
    startPlugin('qnrtcBusiness', {
      androidParams: [text, 2],
      iosParams: [text, 2],
      androidSuc: said,
      iosSuc: said,
      iosFailed: refused,
    }),
  )
