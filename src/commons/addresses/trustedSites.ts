import { getLocalBackendUrl } from './globalMethods'
import { switchedSite } from '@/commons/addresses/switchedSite'
import { ownToken } from '../session/ownToken'
import { accessToken } from '../session/session'
import { decoded, webAddress } from './addresses'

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

/** A page that the platform doesn't serve. */
export function outsidePage(address = ''): URL | undefined {
  const url = webAddress(address)
  const isOwn = url?.origin === window.location.origin
  return !url || isOwn || isTrustedSite(url.origin) ? undefined : url
}

/** Whether an address names a file in the platform's store, where every member may upload. */
export function isStoredFile(address = ''): boolean {
  const url = webAddress(address)
  if (!url || !(url.origin === window.location.origin || isTrustedSite(url.origin))) return false
  return /\/files?(?:\/|$)/i.test(decoded(url.pathname).replaceAll('\\', '/'))
}

/** Whether a page may be told who comes. A file may be any member's. */
export const takesSession = ({ href, origin }: URL): boolean =>
  isTrustedSite(origin) && !isStoredFile(href)

/**
 * The address to frame for a page of a course, whose "{token}" signs the member in there. Fill it in
 * only when it is framed: the app's own address may be shared. Nothing for scripts and other schemes.
 */
export function framedAddress(url: string): string | undefined {
  const address = webAddress(url)
  if (!address) return undefined
  const token = takesSession(address) ? accessToken(ownToken()) : ''
  return url.replace('{token}', encodeURIComponent(token))
}
