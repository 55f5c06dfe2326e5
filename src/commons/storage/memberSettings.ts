import { kept } from '@/platform/storage'
import keys from './localforageKeys'
import { rootVm } from '../session/setVm'

/** What the signed-in member has chosen on the settings screens, on this device. */
const setting = (name: keyof typeof keys.settings): unknown =>
  kept(`${rootVm.global.currentUser?.id ?? ''}_${keys.settings[name]}`)

/** Mobile data can be dear: the member is warned until they switch the warning off. */
export const warnsOnMobileData = (): boolean => setting('S_ALLOW_WIFI_PLAYTIPS') !== false

/** Downloads go on without asking, whatever the network. */
export const downloadsOnMobileData = (): boolean => setting('S_ALLOW_WIFI_DOWNLOAD') === true

/** The assistant listens for its name. */
export const wakesByVoice = (): boolean => setting('S_AllOW_VOICE_AWAKEN') === true

/** One long page in place of single ones to turn. */
export const readsContinuously = (): boolean => Number(setting('S_AllOW_DOCUMENT_PREVIEW')) === 1
