import { startPlugin } from '@/commons/plugin/plugins'
import type { NativeRoomNews } from '@/platform/shell'
import type { EnteredLive } from '@/store/activity/gensee'

/* The phone's own room, which brings picture and sound. */

export function startAppBusiness(
  { id, uid, isLecturer, playTerminal }: EnteredLive,
  subject: string,
  heard: (news: NativeRoomNews) => void,
): void {
  const room = { id, uid, isLecturer, playTerminal, subject }
  const hear = (news: unknown) => heard(Object(news) as NativeRoomNews)
  startPlugin('qnrtcBusiness', {
    androidParams: [room, 20],
    iosParams: [room, 20],
    androidSuc: hear,
    iosSuc: hear,
    iosFailed: () => heard({ type: 'closed' }),
  })
}

export const leaveNativeRoom = () =>
  startPlugin('qnrtcBusiness', { androidParams: [1], iosParams: [1] })

const PATIENCE = 10_000

/** Android's side is silent about failures. */
export const sayInNativeRoom = (text: string): Promise<void> =>
  new Promise((resolve, reject) => {
    const late = setTimeout(() => reject(new Error('no answer')), PATIENCE)
    const said = () => {
      clearTimeout(late)
      resolve()
    }
    startPlugin('qnrtcBusiness', {
      androidParams: [text, 2],
      iosParams: [text, 2],
      androidSuc: said,
      iosSuc: said,
      iosFailed: reject,
    })
  })
