import { settings } from '../session/settings'
import { rootVm } from '../session/setVm'
import { joinPath } from './addresses'
import { isAndroid, isIOS, isWechat } from '@/platform/env'

export { joinPath }

const isPhone = isAndroid || isIOS

/** The back end in force: the deployment's own, or the company site that the member switched to. */
export function getLocalBackendUrl(): string {
  const { backendUrl, appVersion } = settings().global
  if (!window._isOpenChangeSite_ || !backendUrl) return backendUrl
  const root = window._app_url_temp_root || backendUrl
  return root.includes(appVersion) ? root : joinPath(root, appVersion)
}

export const pcDefaultCover = (path: string): string =>
  joinPath(getLocalBackendUrl(), `app/wechat/${path}`)

/** Where others open the client: the back end's version doesn't stand before its own pages. */
export const clientPage = (path: string): string =>
  joinPath(getLocalBackendUrl().replace(settings().global.appVersion, ''), `app/wechat/${path}`)

export function convertFileURL(path: string): string {
  if (/\.mp[34]/.test(path)) return path
  const root = isPhone ? getLocalBackendUrl() : ''
  return joinPath(root, path)
}

/** A path on the resource host that `id` names, from the field for its kind of resource. */
export function getResourceUrl(id: string, field: string, path = ''): string | undefined {
  const bare = path.replace(/\s/g, '')
  if (bare.startsWith('http')) return bare
  const host = rootVm.global.resourceConfigs?.find((config) => config.id === (id || 'default'))
  const root = host?.[field]
  return root && bare ? `${root}/${bare}` : root
}

/** A site that serves many organisations, and the key of this one; nothing for a site of its own. */
export function sharedSite(): { origin: string; key: string } | undefined {
  const parts = window._domain_.split('/')
  if (!parts.some((part) => part.includes('saas'))) return undefined
  return { origin: parts.slice(0, 3).join('/'), key: parts[2]?.split('.')[0] ?? '' }
}

/** The address under which others can open a path of the client. */
export function convertShareUrlURL(path: string): string {
  const switched = window._app_url_temp_root
  const base = switched ? `${switched}/app/share` : settings().global.shareUrl
  if (!isPhone || !base) return path

  const shared = sharedSite()
  if (!shared) return `${base}/${path}`
  const { origin, key } = shared
  return `${platformShareHost(origin, key)}/saas/share/?domain=${origin}&key=${key}${path}`
}

function platformShareHost(origin: string, key: string): string {
  const { ownShareDomain, shareTestHost, shareHost } = window.deployment
  if (ownShareDomain && `.${new URL(origin).hostname}`.endsWith(`.${ownShareDomain}`)) return origin
  return key.includes('test') ? shareTestHost : shareHost
}

export const $qOne = (selector: string): Element | null => document.querySelector(selector)
export const $qAll = (selector: string): NodeListOf<Element> => document.querySelectorAll(selector)
export const isWeiXin = (): boolean => isWechat
