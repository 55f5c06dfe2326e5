import { shallowRef } from 'vue'
import { isBrowser, isDingTalk, isWechat } from '@/platform/env'
import { nativeObject, whenDeviceReady } from '@/platform/shell'
import { scanningCompany } from '../links/scanBridge'

/** What the client can do where it runs: the rest isn't offered. Templates follow a shell that comes late. */
const isInApp = shallowRef(false)
const look = () => (isInApp.value = !isBrowser && Boolean(nativeObject('NativeBridge')))
look()
whenDeviceReady(look)

/** Messengers that bring a scanner of their own open the client with "controlsSwitch=0". */
export const isScannerOff = window.location.search.includes('controlsSwitch=0')
export const canScan = (): boolean =>
  !isScannerOff && (isInApp.value || isWechat || Boolean(scanningCompany()))
/** Takes files from the device and keeps some there. In WeChat its own menus do that. */
export const handlesFiles = (): boolean => !isWechat
/** Keeps the files that a page hands it. Messengers on phones drop them without a word. */
export const keepsDownloads = (): boolean => !isWechat && (!isDingTalk || isBrowser)
/** Sends a live session. */
export const canBroadcast = (): boolean => !isWechat
/** Hands something to another app on the phone. WeChat shares by its own menu. */
export const canShareToApps = (): boolean => isInApp.value
/** Understands speech. */
export const hasVoice = (): boolean => isInApp.value
export const canCaptureFace = (): boolean => isInApp.value
/** Asks the phone's WeChat who the member is. */
export const canAskWechat = (): boolean => isInApp.value
