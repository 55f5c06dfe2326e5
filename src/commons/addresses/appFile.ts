import loginAPI from '@/api/login'
import { isIOS } from '@/platform/env'
import { http } from '../network/http'
import { sharedSite } from './globalMethods'

/** What the deployment publishes about the client beside its site. Flags are texts: "true", "false". */
export interface AppFile {
  iosversion?: string
  androidversion?: string
  forceFlag?: string
  content?: string
  iosaddrs?: string
  androidaddrs?: string
  guestFlag?: string
  /** The account with which the store's reviewers try a build before it is published. */
  guestInfo?: { account: string; password: string; company: string }
}

function fileAddress(): string {
  const shared = sharedSite()
  return shared
    ? `${shared.origin}/saas/app-${shared.key}/app-config.json`
    : loginAPI.checkUpdateUrl
}

/** Empty when the file can't be had: then there is nothing to compare, and nothing happens. */
export async function readAppFile(): Promise<AppFile> {
  try {
    return Object(await http.get(`${fileAddress()}?${Date.now()}`)) as AppFile
  } catch (error) {
    console.warn(`检测更新失败:${JSON.stringify(error)}`)
    return {}
  }
}

/** Where others get the app, as far as the deployment says. */
export async function appAddress(): Promise<string> {
  const { iosaddrs = '', androidaddrs = '' } = await readAppFile()
  return isIOS ? iosaddrs || androidaddrs : androidaddrs || iosaddrs
}
