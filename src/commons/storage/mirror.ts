import { nativeObject, whenDeviceReady } from '@/platform/shell'
import { startPlugin } from '../plugin/plugins'

let waiting: ReturnType<typeof setTimeout> | undefined
let isShellAwaited = false

/** Has the shell copy local storage. The copy holds all of it, so writes that follow each other share one. */
export function mirrorSoon(): void {
  waiting ??= setTimeout(mirror, 1000)
}

function mirror(): void {
  if (waiting === undefined) return
  clearTimeout(waiting)
  waiting = undefined
  if (nativeObject('NativeBridge')) {
    startPlugin('storageSaveNativeCache')
  } else if (!isShellAwaited) {
    // It may bring its objects after the page has loaded.
    isShellAwaited = true
    whenDeviceReady(mirrorSoon)
  }
}

// The system may end a client in the background without another word.
document.addEventListener('pause', mirror)
document.addEventListener('visibilitychange', () => document.hidden && mirror())
