import { storedAddress } from '@/commons/addresses/storedAddress'

/**
 * A browser keeps the file itself. One of another site opens beside the client, not in its place: but once the tap is
 * over, WebKit opens nothing there.
 */
export function saveInBrowser(path: string, name = ''): void {
  const target = navigator.vendor.startsWith('Apple') ? '' : '_blank'
  const link = { href: storedAddress(path), download: name, target, rel: 'noopener' }
  Object.assign(document.createElement('a'), link).click()
}
