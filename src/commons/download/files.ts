import { type FileEntry, nativeObject } from '@/platform/shell'
import { askPlugin } from '../plugin/askPlugin'
import { startPlugin } from '../plugin/plugins'
import { settings } from '../session/settings'
import { isAndroid, isIOS } from '@/platform/env'

/** "img" is the folder of start pictures. */
export type FileFlag = 'img' | ''

export interface Download {
  url: string
  userId: string
  flag?: FileFlag
}

/** Browsers have no files of their own to download into. */
export const hasFiles = (): boolean =>
  (isAndroid || isIOS) && Boolean(nativeObject('FilePlugin') && nativeObject('TransferPlugin'))

const base = () => startPlugin('file_applicationStorageDirectory') ?? ''

/** The member's folder, without a slash behind it. */
function folder({ userId, flag }: Omit<Download, 'url'>): string {
  const { START_IMGS, DOWNLOADDIR } = settings().global
  const name = flag === 'img' ? START_IMGS : DOWNLOADDIR
  return `${base()}${name}${isAndroid ? '/' : '_'}${userId}`
}

/** Where the file of an address lies on the device, whether it has arrived or not. */
export function getDownloadPath({ url, ...place }: Download): string {
  const path = `${folder(place)}/${url.slice(url.lastIndexOf('/') + 1)}`
  const query = path.lastIndexOf('?')
  return query < 0 ? path : path.slice(0, query)
}

/** As the transfers and the screens of Android want it. */
export const nativePath = (path: string): string => (isAndroid ? encodeURI(path) : path)

export const entryAt = (path: string) => askPlugin('file_resolveLocalFileSystemURL', path)

export const fileOf = (entry: FileEntry): Promise<File> =>
  new Promise((resolve, reject) => entry.file(resolve, reject))

/** Bytes at the path; 0 where there is no file. */
export async function sizeAt(path: string): Promise<number> {
  try {
    return (await fileOf(await entryAt(path))).size
  } catch {
    return 0
  }
}

export async function removeAt(path: string): Promise<void> {
  let entry: FileEntry
  try {
    entry = await entryAt(path)
  } catch (error) {
    console.warn('file read error:', error)
    return
  }
  await new Promise<void>((resolve) =>
    entry.remove(resolve, (error) => {
      console.warn('file not deleted:', error)
      resolve()
    }),
  )
}

export const deleteDownloadFile = (url: string, userId: string): Promise<void> =>
  removeAt(getDownloadPath({ url, userId }))

/** The path of a downloaded file; nothing when it isn't on the device. */
export async function openLocalFile(url: string, userId: string): Promise<string | undefined> {
  if (!hasFiles()) return undefined
  const path = getDownloadPath({ url, userId })
  return (await sizeAt(path)) ? path : undefined
}

/** Bytes of the member's downloads. Only iOS can say. */
export async function getLocalDirectorySize(userId: string): Promise<number | undefined> {
  if (!isIOS || !hasFiles()) return undefined
  try {
    const directory = await entryAt(folder({ userId }))
    const entries = await new Promise<FileEntry[]>((resolve, reject) =>
      directory.entries(resolve, reject),
    )
    const files = await Promise.all(entries.filter(({ isFile }) => isFile).map(fileOf))
    return files.reduce((sum, { size }) => sum + size, 0)
  } catch (error) {
    console.warn('read error', error)
    throw error
  }
}
