import { decoded, webAddress } from '@/commons/addresses/addresses'
import { isTrustedSite } from '@/commons/addresses/trustedSites'

/** Whether an address names a file in the platform's store, where every member may upload. */
export function isStoredFile(address = ''): boolean {
  const url = webAddress(address)
  if (!url || !(url.origin === window.location.origin || isTrustedSite(url.origin))) return false
  return /\/files?(?:\/|$)/i.test(decoded(url.pathname).replaceAll('\\', '/'))
}
