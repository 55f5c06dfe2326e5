import loginAPI from '@/api/login'
import { getCoverUrl, isFullAddress } from './filters'
import { getLocalBackendUrl, joinPath, pcDefaultCover } from '../addresses/globalMethods'
import { escapeAttribute } from '../html/markup'
import { accessToken } from '../session/session'
import { rootVm } from '../session/setVm'

/**
 * The address of a cover: a path on the back end, or with `viaFile` the id of a stored file.
 * `wechatFolder` names packaged pictures by their place on the site, for readers outside the app.
 */
export function getModuleCoverUrl(
  path: string | undefined,
  kind: string,
  wechatFolder = false,
  viaFile = false,
): string {
  if (path && isFullAddress(path)) return path
  if (viaFile || !path) {
    const cover = getCoverUrl(path, kind)
    return wechatFolder ? onSite(cover) : cover
  }
  const root = getLocalBackendUrl()
  return root ? joinPath(root, path) : path
}

function onSite(address: string): string {
  const folder = new URL('.', document.baseURI).href
  return address.startsWith(folder) ? pcDefaultCover(address.slice(folder.length)) : address
}

export function getFilePreviewUrl(id: string): string {
  const token = accessToken(rootVm.$store.state.login.authorization)
  const path = `${loginAPI.filePreviewUrl}/${encodeURIComponent(id)}`
  return `${joinPath(getLocalBackendUrl(), path)}?access_token=${token}`
}

/** A picture between two line breaks, to be put into a text that is edited as HTML. */
export const changeIMGtoHTML = ({ path }: { path?: string }): string =>
  path ? `<br/><img src="${escapeAttribute(getModuleCoverUrl(path, 'topic'))}"/><br/>` : ''
