import { settings } from '../session/settings'

/** The site that the member chose; none where the deployment doesn't switch, whatever an earlier one left. */
export function chosenSite(): string {
  const root = (window._isOpenChangeSite_ && localStorage.getItem('_app_url_temp_root')) || ''
  return /^https?:/i.test(root) ? root : ''
}

/** A member may have chosen another company's site: what the deployment's own would get goes there. */
export function switchedSite(url: string): string {
  const root = window._app_url_temp_root
  const isOn = Number.parseInt(localStorage.getItem('_app_url_temp_changeCompanyName') ?? '', 10)
  if (!isOn || !root || url.includes('cloud-center')) return url
  const { appVersion, hostName } = settings().global
  const [, host, path] = /^(https?:\/\/[^/?#]*)(.*)$/i.exec(url) ?? []
  if (!host) return `${root}/${appVersion}/${url}`
  return host.toLowerCase() === hostName.toLowerCase() ? root + path : url
}

/** Joined parts leave doubled slashes; the query keeps its own. */
export function collapseSlashes(url: string): string {
  const query = url.indexOf('?')
  const path = query < 0 ? url : url.slice(0, query)
  return path.replace(/\/{2,}/g, '/').replace(':/', '://') + url.slice(path.length)
}
