import { startAPI } from '@/api/start'
import { defaultPicture, neutralPicture } from './defaultPictures'
import { collapseSlashes, switchedSite } from '@/commons/addresses/switchedSite'
import { ownToken } from '../session/ownToken'
import { accessToken } from '../session/session'

/** With its host; a path of the back end may begin with two slashes, too. */
export const isFullAddress = (path: string): boolean =>
  /^(https?:\/\/|\/\/[\w-]+(\.[\w-]+)+(:\d+)?\/)/i.test(path)

/** Pictures don't pass the HTTP client. This address has nothing of the session: it may be shared. */
export const storedFileUrl = (id: string | number): string =>
  collapseSlashes(switchedSite(`${startAPI.downloadUrl}${id}`))

/** The picture of a stored file, or the default one of a kind of object (see `defaultPictures.ts`). */
export function getCoverUrl(path: string | number | null | undefined, kind = ''): string {
  if (path && isFullAddress(String(path))) return String(path)
  if (path) return `${storedFileUrl(path)}&access_token=${accessToken(ownToken())}`
  try {
    return defaultPicture(kind)
  } catch (error) {
    // A missing picture must not take the whole screen with it.
    console.warn((error as Error).message)
    return neutralPicture()
  }
}

const UNITS = ['B', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB']

export function bytesToSize(count?: number | string | null): string {
  let size = Number(count)
  if (!size) return '0 B'
  let unit = 0
  for (; size >= 1024; unit++) size /= 1024
  return `${size.toPrecision(3)} ${UNITS[unit]}`
}

/** The same as a member reads it: without a power of ten. */
export const plainSize = (count?: number | string | null): string =>
  bytesToSize(count).replace(/^\S+e\S+/, (figure) => String(Number(figure)))

/** Scores are kept in tenths. */
export const formatScore = (tenths?: number | string | null): string =>
  (Number(tenths) / 10 || 0).toFixed(1)

/** Behind the last ">" no tag begins: each "<" there would have the whole rest searched for an end. */
export function filterHTMLTag(html: string): string {
  const end = html.lastIndexOf('>') + 1
  return (html.slice(0, end).replace(/<[^>]*>/g, '') + html.slice(end))
    .replace(/(^|[^|])\|*\n/, '$1')
    .replace(/&nbsp;/gi, '')
}
