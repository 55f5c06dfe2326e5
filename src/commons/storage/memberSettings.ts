import { keep, kept } from '@/platform/storage'
import keys from './localforageKeys'
import { mirrorSoon } from './mirror'
import { type Organization, rootVm } from '../session/setVm'

type Setting = keyof typeof keys.settings

const keyOf = (name: Setting) => `${rootVm.global.currentUser?.id ?? ''}_${keys.settings[name]}`

/** What the signed-in member has chosen on this device. */
const setting = (name: Setting): unknown => kept(keyOf(name))

/** Tells whether it could be stored: without room the old choice stays in force. */
export function chooseSetting(name: Setting, value: boolean | number | Organization): boolean {
  const isStored = keep(keyOf(name), JSON.stringify(value))
  if (isStored) mirrorSoon()
  return isStored
}

/** Mobile data can be dear: the member is warned until they switch the warning off. */
export const warnsOnMobileData = (): boolean => setting('S_ALLOW_WIFI_PLAYTIPS') !== false

/** Downloads go on without asking, whatever the network. */
export const downloadsOnMobileData = (): boolean => setting('S_ALLOW_WIFI_DOWNLOAD') === true

/** The assistant listens for its name. */
export const wakesByVoice = (): boolean => setting('S_AllOW_VOICE_AWAKEN') === true

/** Whose home page they look at: the store forgets it as they sign out. */
export const chosenHome = () => setting('S_HOME_PAGE') as Organization | undefined

/** One long page in place of single ones to turn. */
export const readsContinuously = (): boolean => Number(setting('S_AllOW_DOCUMENT_PREVIEW')) === 1
