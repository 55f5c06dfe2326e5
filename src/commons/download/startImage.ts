import { getDownloadPath, hasFiles, nativePath } from './files'
import { simpleDownload } from './simpleDownload'
import { convertFileURL } from '../addresses/globalMethods'
import { rootVm } from '../session/setVm'

/** Saves the organisation's start picture and answers where the next start finds it. */
export async function saveStartImage(path: string): Promise<string> {
  const url = convertFileURL(path)
  const userId = rootVm.global.currentUser?.id
  if (!userId || !hasFiles()) return url
  const picture = { url, userId, flag: 'img' } as const
  await simpleDownload(picture)
  return nativePath(getDownloadPath(picture))
}
