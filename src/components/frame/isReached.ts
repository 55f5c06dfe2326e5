import { pause } from '@/commons/keeping/pauses'
import { rootVm } from '@/commons/session/setVm'

/** The browser tells of a refusal by the content policy a moment after the request has failed. */
const TELLING = 100

/** Of another site's answer the status can't be read: it is 0. */
const MISSING = [404, 410, 502, 504]

/** Within an encrypted page browsers show and ask none that isn't. The frame never tells. */
export const isBlocked = (url = ''): boolean =>
  window.location.protocol === 'https:' && url.startsWith('http:')

/** As browsers ask by themselves for pictures and videos there, but neither for frames nor for what scripts ask. */
export const encrypted = (url: string): string =>
  isBlocked(url) ? url.replace('http:', 'https:') : url

/** Whether a page of another site can have arrived. A frame reports a failure like a page. */
export async function isReached(url: string): Promise<boolean> {
  let isForbidden = isBlocked(url)
  const onViolation = ({ blockedURI }: SecurityPolicyViolationEvent) => {
    isForbidden ||= blockedURI.startsWith(new URL(url).origin)
  }
  document.addEventListener('securitypolicyviolation', onViolation)
  try {
    const { status } = await fetch(url, { mode: 'no-cors', credentials: 'omit' })
    return !MISSING.includes(status)
  } catch {
    await pause(TELLING)
    // The browser kept the site from being asked: it counts as there while the phone is online.
    return isForbidden && navigator.onLine && rootVm.isConnectNetwork
  } finally {
    document.removeEventListener('securitypolicyviolation', onViolation)
  }
}
