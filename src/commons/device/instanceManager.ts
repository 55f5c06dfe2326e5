import { attempt, nativeObject, whenDeviceReady } from '@/platform/shell'
import { startPlugin } from '../plugin/plugins'
import { rootVm } from '../session/setVm'
import { isBrowser, isIOS } from '@/platform/env'

/** Keeps the screen on, or lets the phone sleep again. */
export function controlDeviceAwake(on: boolean): void {
  if (isBrowser) return
  whenDeviceReady(() => {
    const plugin = nativeObject('KeepAwakePlugin')
    attempt(
      () => (on ? plugin?.keepAwake() : plugin?.allowSleep()),
      () => {},
    )
  })
}

export function checkConnectNetwork(): void {
  const network = isBrowser ? undefined : nativeObject('NetworkPlugin')
  if (!network) return
  rootVm.isConnectNetwork = network.type !== 'none'
  rootVm.isWifiNetwork = network.type === 'wifi'
}

let isRecorded = false

/** Covers the page on iOS while the screen is recorded, unless the organisation allows recording. */
export function listenCaptureHandle(): void {
  startPlugin('iosCaptureListnener', {
    iosSuc: (answer) => {
      isRecorded = answer === true
      coverRecorded()
    },
    iosFailed: () => console.warn('系统版本低于ios11，不支持录屏监听'),
  })
}

/** To be called when the organisation's rule has come, too: a recording may run already. */
export function coverRecorded(): void {
  const isCovered = isRecorded && localStorage.getItem('enablePrevent') !== 'false'
  shield().style.display = isCovered ? 'block' : 'none'
  // Nothing lies above what the browser itself has made as large as the screen.
  if (isCovered && document.fullscreenElement) void document.exitFullscreen()
}

function shield(): HTMLElement {
  const existing = document.getElementById('shieldPage')
  if (existing) return existing
  const cover = document.createElement('div')
  cover.id = 'shieldPage'
  // The highest level there is: players that fill the screen and sheets have high ones, too.
  cover.style.cssText =
    'position:fixed;top:0;left:0;z-index:2147483647;width:100%;height:100%;background:#000000'
  document.getElementById('app')?.append(cover)
  return cover
}

type Listener = () => void
let pair: { onResume: Listener | undefined; onPause: Listener | undefined } | undefined

/** Both listeners stay until `removeListenAppStateToggle`, which knows the last pair only. */
export function listenAppStateToggle(onResume?: Listener, onPause?: Listener): void {
  pair = { onResume, onPause }
  if (onPause) document.addEventListener('pause', onPause)
  if (onResume) document.addEventListener('resume', onResume)
}

export function removeListenAppStateToggle(): void {
  if (pair?.onPause) document.removeEventListener('pause', pair.onPause)
  if (pair?.onResume) document.removeEventListener('resume', pair.onResume)
  pair = undefined
}

const STANDARD_GRAVITY = 9.81
const noMotion = () => console.warn('不支持重力感应')
let onMotion: ((event: DeviceMotionEvent) => void) | undefined

/** Reports how far the phone is turned to its side, in degrees, while it is held upright enough. */
export function addAccLitener(callback: (angle: number) => void): void {
  if (!('DeviceMotionEvent' in window)) {
    noMotion()
    return
  }
  if (onMotion) removeAccLitener()
  onMotion = ({ accelerationIncludingGravity: gravity }) => {
    const { x, z } = gravity ?? {}
    if (typeof x !== 'number' || typeof z !== 'number') return
    if (isIOS ? z > -5 : z < 2) callback(Math.round((x / STANDARD_GRAVITY) * -90))
  }
  window.addEventListener('devicemotion', onMotion)
}

export function removeAccLitener(): void {
  if (!('DeviceMotionEvent' in window)) {
    noMotion()
    return
  }
  if (onMotion) window.removeEventListener('devicemotion', onMotion)
  onMotion = undefined
}
