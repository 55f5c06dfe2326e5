import { checkConnectNetwork } from '@/commons/device/instanceManager'
import { rootVm } from '@/commons/session/setVm'
import { warnsOnMobileData } from '@/commons/storage/memberSettings'

/** What the member has agreed to fetch: the same medium comes again on another screen, or on the way back. */
const agreed = new Set<string>()

export const agreeTo = (address = ''): void => void agreed.add(address)

/** Whether the member wants to be asked before the medium at this address is fetched now. */
export function asksFirst(address = ''): boolean {
  // A change from one network to another may not have been reported yet.
  checkConnectNetwork()
  return !rootVm.isWifiNetwork && warnsOnMobileData() && !agreed.has(address)
}
