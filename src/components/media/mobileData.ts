import { checkConnectNetwork } from '@/commons/device/instanceManager'
import { rootVm } from '@/commons/session/setVm'
import { warnsOnMobileData } from '@/commons/storage/memberSettings'

/** Whether the member wants to be asked before a medium is fetched now. */
export function asksFirst(): boolean {
  // A change from one network to another may not have been reported yet.
  checkConnectNetwork()
  return !rootVm.isWifiNetwork && warnsOnMobileData()
}
