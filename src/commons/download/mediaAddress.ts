/*
 * Moves the address of an mp3 or mp4 from the back end's root to the delivery network's, keeping
 * the rest of the path.
 */
import { getLocalBackendUrl, joinPath } from '../addresses/globalMethods'
import { collapseSlashes } from '@/commons/addresses/switchedSite'
import { rootVm } from '../session/setVm'

/** Media come from the delivery network, if the organisation has one. */
export function mediaAddress(url: string): string {
  const { cdnPreviewAddress } = rootVm.global
  const root = collapseSlashes(joinPath(getLocalBackendUrl(), ''))
  const address = collapseSlashes(url)
  // Addresses outside the back end's root come back untouched, as given.
  if (!cdnPreviewAddress || !/\.mp[34]/.test(url) || !address.startsWith(root)) return url
  return joinPath(cdnPreviewAddress, address.slice(root.length))
}
