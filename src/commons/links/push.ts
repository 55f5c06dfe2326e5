import { texts } from '@/i18n'
import { type OpenedNotification, attempt } from '@/platform/shell'
import type { Id } from '@/store/records'
import { messageBox } from '../screen/feedback'
import { overtaken, stepsTaken } from '../screen/visits'
import { startPlugin } from '../plugin/plugins'
import { rootVm } from '../session/setVm'
import { signedInMember } from '../session/signedInMember'
import { isAndroid } from '@/platform/env'

const log = (error: unknown) => console.warn('push:', error)

const ASK_AGAIN_AFTER = 1000
let repeats = 5

/** The push service hands out its registration late; asking for it is what makes it register. */
function askRegistrationID(): void {
  const answered = (id: string) => {
    if (id || repeats === 0) return
    repeats--
    setTimeout(askRegistrationID, ASK_AGAIN_AFTER)
  }
  startPlugin('pushPlugin_getRegistrationID', { androidSuc: answered, iosSuc: answered })
}

/** Starts the push service, once the device is ready. */
export function jPushInitial(): void {
  attempt(() => {
    setTimeout(askRegistrationID, ASK_AGAIN_AFTER)
    startPlugin('pushPlugin_Init')
    startPlugin('pushPlugin_setDebugMode', { androidParams: false, iosParams: false })
    startPlugin('pushPlugin_setStatisticsOpen', { androidParams: true, iosParams: true })
    startPlugin('pushPlugin_openNotificationCallback', { androidSuc: opened, iosSuc: opened })
  }, log)
}

/** The device may report the same notification again, even after a restart. */
function opened(payload: OpenedNotification): void {
  const { $store } = rootVm
  if (JSON.stringify(payload) === JSON.stringify($store.state.home.pushCacheMsg)) return
  $store.commit('PUSH_CACAHE_MSG', payload)
}

interface Message {
  text?: string | undefined
  link?: string | undefined
  title?: string | undefined
}

function messageOf({ alert, title, extras, aps, url }: OpenedNotification): Message {
  if (isAndroid) return { text: alert, link: extras?.url, title }
  if (!aps) return {}
  return { text: typeof aps.alert === 'object' ? aps.alert?.body : aps.alert, link: url }
}

/** No links: a tap on one would put its page in the place of the client. */
const FORMATTING = Object.fromEntries(
  ['b', 'strong', 'i', 'em', 'u', 'p', 'br', 'div', 'span'].map((tag) => [tag, []]),
)

/** By the words of a box: of two notifications that say the same, the one opened last counts. */
const opens = new Map<string, Message>()

/** Shows an opened notification; confirming opens its link. */
export async function pushMsghander(payload: OpenedNotification | ''): Promise<void> {
  if (!payload) return
  const { text = '', ...target } = messageOf(payload)
  const { xssFilter } = await import('../html/xssFilter')
  const { settingspushMsgTitle, settingspushMsgContent } = texts.commonsStrings
  const message = xssFilter(text, 'custom', { whiteList: FORMATTING }) || settingspushMsgContent
  opens.set(message, target)
  // It would lie over the question for as long as a slow line takes.
  rootVm.$store.commit('UNMASK')
  const answer = await messageBox({
    title: settingspushMsgTitle,
    message,
    html: true,
    cancel: texts.componentsStrings.componentsCancel,
    closesOutside: true,
    lasts: true,
  })
  const { link, title } = opens.get(message)!
  if (answer !== 'confirm' || !link) return
  const { jumpToUrl } = await import('./links')
  const begun = stepsTaken()
  await jumpToUrl(link, title)
  // The screen that it leads to is in front already, and older than the message.
  if (stepsTaken() === begun) overtaken.value++
}

/** The push service takes no hyphens. */
const plain = (id: Id) => String(id).replaceAll('-', '_')

export function onTagsWithAlias(tag: Id, alias: Id): void {
  const params = { tags: tag ? [plain(tag)] : [], alias: plain(alias) }
  startPlugin('pushPlugin_setTagsWithAlias', {
    androidParams: params,
    iosParams: params,
    androidFailed: log,
  })
}

/** Has the pushes of the department and the member's own sent to this phone, while they are signed in. */
export function addressPushes(): void {
  const member = signedInMember()
  if (member?.id) {
    resumeJpushService()
    onTagsWithAlias(member.organization?.id ?? '', member.id)
  } else if (!rootVm.$store.state.login.isLogin) {
    cleanJpushService()
  }
}

/** Ends pushes for a member who signs out. A phone without the push service must not stop that. */
export function cleanJpushService(): void {
  const none = { androidParams: 0, iosParams: 0 }
  onTagsWithAlias('', '')
  attempt(() => startPlugin('pushPlugin_setApplicationIconBadgeNumber', none), log)
  attempt(() => startPlugin('pushPlugin_setBadge', { iosParams: 0 }), log)
  attempt(() => startPlugin('pushPlugin_clearLocalNotifications'), log)
  attempt(stopJPushService, log)
}

export function stopJPushService(): void {
  startPlugin('pushPlugin_stopPush')
}

export function resumeJpushService(): void {
  attempt(() => startPlugin('pushPlugin_resumePush'), log)
}
