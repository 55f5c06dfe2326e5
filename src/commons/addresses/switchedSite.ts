import { settings } from '../session/settings'
import { keep } from '@/platform/storage'

/** The site that the last sign-in chose; none where the deployment doesn't switch, whatever an earlier one left. */
export function chosenSite(): string {
  const root = (window._isOpenChangeSite_ && localStorage.getItem('_app_url_temp_root')) || ''
  return /^https?:/i.test(root) ? root : ''
}

/** From here on this page asks that site. Other tabs stay where their session belongs. */
export function chooseSite(root: string): void {
  const { hostName } = settings().global
  // A company without a site of its own is at home here, whoever's site was chosen before.
  if (root === hostName && !window._app_url_temp_root) return
  keep('_app_url_temp_changeCompanyName', '1')
  keep('_app_url_temp_root', root)
  window._app_url_temp_root = root
}

/** The same address at another company's site, which gets what the deployment's own would. */
export function atSite(url: string, root: string): string {
  const { appVersion, hostName } = settings().global
  const [, host, path] = /^(https?:\/\/[^/?#]*)(.*)$/i.exec(url) ?? []
  if (!host) return `${root}/${appVersion}/${url}`
  return host.toLowerCase() === hostName.toLowerCase() ? root + path : url
}

/** Where this page's session belongs. */
export function switchedSite(url: string): string {
  const root = window._app_url_temp_root
  const isOn = Number.parseInt(localStorage.getItem('_app_url_temp_changeCompanyName') ?? '', 10)
  return isOn && root && !url.includes('cloud-center') ? atSite(url, root) : url
}

/** Joined parts leave doubled slashes; the query keeps its own. */
export function collapseSlashes(url: string): string {
  const query = url.indexOf('?')
  const path = query < 0 ? url : url.slice(0, query)
  return path.replace(/\/{2,}/g, '/').replace(':/', '://') + url.slice(path.length)
}
