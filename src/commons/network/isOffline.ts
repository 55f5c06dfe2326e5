import { messageApi } from '@/api/home'
import { type HttpFailure, http, SessionOver } from './http'

/** In ms. */
const PATIENCE = 5000

/**
 * Whether nothing can leave the phone, before something is sent. A browser that says so may be wrong, as behind some
 * VPNs: any answer proves it. Without a network the question fails at once.
 */
export async function isOffline(): Promise<boolean> {
  if (navigator.onLine) return false
  try {
    await http.get(messageApi().serviceTime, undefined, { timeout: PATIENCE, once: true })
    return false
  } catch (failure) {
    // What was to be sent is none of the next member's business.
    if (failure instanceof SessionOver) throw new SessionOver()
    return (failure as HttpFailure).status === 0
  }
}
