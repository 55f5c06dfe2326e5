import { getLocalBackendUrl, joinPath } from '@/commons/addresses/globalMethods'
import { webAddress } from '@/commons/addresses/addresses'

export const storedAddress = (path: string): string =>
  webAddress(path) ? path : joinPath(getLocalBackendUrl(), path)

/** A browser keeps the file itself. One of another site opens beside the client, not in its place. */
export function saveInBrowser(path: string, name = ''): void {
  const link = { href: storedAddress(path), download: name, target: '_blank', rel: 'noopener' }
  Object.assign(document.createElement('a'), link).click()
}
