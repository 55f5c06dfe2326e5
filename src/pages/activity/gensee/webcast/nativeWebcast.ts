/*
 * Plays webcasts and recordings through the phone's `genseeBusiness` plugin, where the first or
 * second parameter is a number that picks the operation. `open` starts the room, passes incoming
 * entries to the listener and returns a line for sending and closing. Once that line is closed,
 * its listener hears nothing more.
 */
import { startPlugin } from '@/commons/plugin/plugins'
import { toldRecord } from '@/commons/plugin/toldRecord'
import { toast } from '@/commons/screen/feedback'
import { settings } from '@/commons/session/settings'
import { texts } from '@/i18n'
import type { NativeWebcastNews } from '@/platform/shell'
import type {
  WebcastChannel,
  WebcastChatEntry,
  WebcastLine,
  WebcastListener,
  WebcastQaEntry,
  WebcastViewer,
} from '@/platform/webcast'
import type { LiveRecord } from '@/store/activity/genseeTypes'
import { taken } from '../chat/taken'

/**
 * Goes through `taken`, which supplies the callback that both platforms call on success.
 */
const say = (text: string, code: 2 | 3): Promise<void> =>
  taken((said) =>
    startPlugin('genseeBusiness', {
      androidParams: [text, code],
      iosParams: [text, code],
      androidSuc: said,
      iosSuc: said,
    }),
  )

/** Ends whatever the phone plays of a session. */
export const leaveNatively = () =>
  startPlugin('genseeBusiness', { androidParams: [1], iosParams: [6] })

function open(
  viewer: WebcastViewer,
  { chat, question }: WebcastListener,
  failed: () => void,
): WebcastLine {
  const room = { ...viewer, domain: settings().global.genseeUrl }
  let isOver = false
  // Wraps a listener so that it gets entries only while the line is open, and only if `toldRecord`
  // made a record of what the plugin told.
  const heard =
    <T>(hear: (entry: T) => void) =>
    (told: unknown) => {
      const entry = toldRecord<T>(told)
      if (!isOver && entry) hear(entry)
    }
  // On Android this one callback brings chat and questions alike, so they are told apart by
  // `type`. On iOS they come through the two calls below.
  startPlugin('genseeBusiness', {
    androidParams: [room, 0],
    iosParams: [room, 0],
    androidSuc: heard<NativeWebcastNews>((news) => {
      if (news.type === 'chat') chat(news)
      if (news.type === 'qa') question(news)
    }),
    // A failure told after closing is dropped, so `failed` isn't called for a room already left.
    iosFailed: () => isOver || failed(),
  })
  // Android has no such codes, and passes them over.
  startPlugin('genseeBusiness', { iosParams: [4], iosSuc: heard<WebcastChatEntry>(chat) })
  startPlugin('genseeBusiness', { iosParams: [5], iosSuc: heard<WebcastQaEntry>(question) })
  return {
    sendChat: (text) => say(text, 2),
    sendQuestion: (text) => say(text, 3),
    close() {
      // Set before the plugin is told to leave, so that whatever it still reports on the way out
      // is ignored.
      isOver = true
      leaveNatively()
    },
  }
}

/** The webcast as the phone itself plays it. `failed`: it didn't open. */
export const nativeWebcast = (failed: () => void): WebcastChannel => ({
  open: (viewer, listener) => open(viewer, listener, failed),
})

export const sayNotOpened = () =>
  void toast(texts.componentsStrings.componentsStatusComponentsLoadError)

export const playNatively = ({ id, subject, url }: LiveRecord) =>
  startPlugin('genseeBusiness', {
    androidParams: [{ id, subject, url }, 13],
    iosParams: [{ id, subject, url }, 13],
    iosFailed: sayNotOpened,
  })
