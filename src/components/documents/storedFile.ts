import { storedAddress } from '@/commons/addresses/storedAddress'

/** A browser keeps the file itself. One of another site opens beside the client, not in its place. */
export function saveInBrowser(path: string, name = ''): void {
  const link = { href: storedAddress(path), download: name, target: '_blank', rel: 'noopener' }
  Object.assign(document.createElement('a'), link).click()
}
