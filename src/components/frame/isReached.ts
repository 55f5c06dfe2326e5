import { rootVm } from '@/commons/session/setVm'

/**
 * Whether a page of another site can have arrived. A frame reports a failure like a page, and a site may
 * refuse to be asked: then a line that works speaks for it.
 */
export async function isReached(url: string): Promise<boolean> {
  try {
    await fetch(url, { mode: 'no-cors', credentials: 'omit' })
    return true
  } catch {
    return navigator.onLine && rootVm.isConnectNetwork
  }
}
