import keys from '@/commons/localforageKeys'
import { rootVm } from '@/commons/setVm'
import { kept } from '@/platform/storage'

const setting = (name: keyof typeof keys.settings): unknown =>
  kept(`${rootVm.global.currentUser?.id ?? ''}_${keys.settings[name]}`)

/** Mobile data can be dear: the member is warned until they switch the warning off. */
export const warnsOnMobileData = (): boolean => setting('S_ALLOW_WIFI_PLAYTIPS') !== false

/** One long page in place of single ones to turn. */
export const readsContinuously = (): boolean => Number(setting('S_AllOW_DOCUMENT_PREVIEW')) === 1
