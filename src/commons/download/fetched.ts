import { keep, kept } from '@/platform/storage'
import { rootVm } from '../session/setVm'
import { getDownloadPath, removeAt, sizeAt } from './files'

const keyOf = (userId: string) => `${userId}_fetched_files`
const addresses = (userId: string) => kept<string[]>(keyOf(userId)) ?? []

/** Remembers a file that was only opened: neither platform can list what lies in its folders. */
export function noteFetched(url: string, userId: string): void {
  keep(keyOf(userId), JSON.stringify([...new Set([...addresses(userId), url])]))
}

/**
 * Whether the file of an address lies where its end alone names it, whole as far as that can be told, and no other that
 * ends alike has gone there: the two would be mixed.
 */
export async function liesAlone(url: string, size: number): Promise<boolean> {
  const userId = rootVm.global.currentUser?.id ?? ''
  const path = getDownloadPath({ url, userId })
  const fetched = addresses(userId).map((one) => ({ url: one, userId }))
  const queue = Object.values(rootVm.$store.state.download.downloadListInfo)
  const isShared = [...fetched, ...queue].some(
    (other) => other.url !== url && getDownloadPath(other) === path,
  )
  if (isShared) return false
  const onDevice = await sizeAt(path)
  return onDevice > 0 && (!size || onDevice === size)
}

/** The opened files of the member that can go: the downloads lie in the same folder, and stay. */
export async function findFetched(userId: string): Promise<{ paths: string[]; bytes: number }> {
  const queue = Object.values(rootVm.$store.state.download.downloadListInfo)
  const downloads = new Set(queue.map((task) => getDownloadPath(task)))
  const all = addresses(userId).map((url) => getDownloadPath({ url, userId }))
  const paths = all.filter((path) => !downloads.has(path))
  const sizes = await Promise.all(paths.map(sizeAt))
  return {
    paths: paths.filter((_, place) => sizes[place]),
    bytes: sizes.reduce((sum, size) => sum + size, 0),
  }
}

export async function removeFetched(
  userId: string,
  paths: string[],
  report: (share: number) => void,
): Promise<void> {
  for (const [place, path] of paths.entries()) {
    await removeAt(path)
    report((place + 1) / paths.length)
  }
  if ((await Promise.all(paths.map(sizeAt))).some(Boolean)) throw new Error('files stay')
  keep(keyOf(userId), '[]')
}
