import { getLocalBackendUrl } from './globalMethods'
import { switchedSite } from '@/commons/addresses/switchedSite'
import { accessToken, storedToken } from '../session/session'
import { webAddress } from './addresses'

/** Whether the client sends the session to that origin anyway. */
export function isTrustedSite(origin: string): boolean {
  const site = window._domain_
  const sites = [
    site,
    getLocalBackendUrl(),
    switchedSite(site),
    ...window.deployment.trustedOrigins,
  ]
  return sites.some((one) => webAddress(one)?.origin === origin)
}

/**
 * The address to frame for a page of a course, whose "{token}" signs the member in there. Fill it in
 * only when it is framed: the app's own address may be shared. Nothing for scripts and other schemes.
 */
export function framedAddress(url: string): string | undefined {
  const address = webAddress(url)
  if (!address) return undefined
  const token = isTrustedSite(address.origin) ? accessToken(storedToken()) : ''
  return url.replace('{token}', encodeURIComponent(token))
}
