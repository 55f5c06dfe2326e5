/*
 * Maps named operations to calls on the shell's PushPlugin object. `operation` takes two separate
 * handlers, where `nothing` fills the side that has no call, and `onBoth` takes a single one.
 * Flags and numbers that are left out become false or 0, so a bare call switches off or clears.
 */
import { type OpenedNotification, type PushTags, requiredObject } from '@/platform/shell'
import { guarded, nothing, onBoth, operation } from './operation'

/**
 * Looked up at each call, so that importing the module doesn't need the plugin yet.
 */
const push = () => requiredObject('PushPlugin')
const log = (error: unknown) => console.warn('push:', error)

export const pushOperations = {
  pushPlugin_Init: operation<[], undefined>(() => push().init(), nothing),
  pushPlugin_setDebugMode: onBoth<boolean>(({ params = false }) => push().setDebugMode(params)),
  pushPlugin_setApplicationIconBadgeNumber: onBoth<number>(({ params = 0 }) =>
    push().setApplicationIconBadgeNumber(params),
  ),
  pushPlugin_setBadge: operation<undefined, number>(nothing, ({ params = 0 }) =>
    push().setBadge(params),
  ),
  pushPlugin_setStatisticsOpen: onBoth<boolean>(({ params = false }) =>
    push().setStatisticsOpen(params),
  ),
  pushPlugin_openNotificationCallback: operation<[], [], OpenedNotification>(
    ({ resolve }) => {
      // A property holds one function: a later call takes the place of the earlier one.
      push().onOpened = resolve
    },
    ({ resolve }) => push().addOpenedListener(resolve),
  ),
  /** An empty text while the service has none yet. */
  pushPlugin_getRegistrationID: onBoth<[], string>(
    guarded(({ resolve }) => push().getRegistrationID(resolve), log),
  ),
  pushPlugin_setTagsWithAlias: onBoth<PushTags, unknown>(
    guarded(({ params, resolve, reject }) => {
      // Tags have no default: without them the plugin isn't called.
      if (params) push().setTagsWithAlias(params, resolve, reject)
    }, log),
  ),
  pushPlugin_stopPush: onBoth(() => push().stopPush()),
  pushPlugin_resumePush: onBoth(() => push().resumePush()),
  pushPlugin_clearLocalNotifications: onBoth(() => push().clearLocalNotifications()),
}
