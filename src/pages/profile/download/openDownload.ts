import type { Router } from 'vue-router'
import { getDownloadPath, openLocalFile } from '@/commons/download/files'
import { type DownloadInfo, taskKey } from '@/commons/download/queue'
import { toast } from '@/commons/screen/feedback'
import { settings } from '@/commons/session/settings'
import { fileKind } from '@/components/documents/fileKind'
import { openDocument } from '@/components/documents/openDocument'
import { texts } from '@/i18n'
import { store } from '@/store/store'

const { dl } = settings()

/** Opens a file that has arrived: in the player here, or in the phone's reader for its kind. */
export async function openDownload(task: DownloadInfo, router: Router): Promise<void> {
  const { url, userId, extention, type, childId } = task
  const { dlBadFile, dlOpenEpubFailed } = texts.profileStrings
  const isThere = await openLocalFile(url, userId).catch(() => undefined)
  if (!isThere) return toast(dlBadFile)
  const name = extention || url.split('?')[0]!
  if (['document', 'archive'].includes(fileKind(name))) {
    try {
      openDocument(getDownloadPath(task), extention)
    } catch {
      void toast(extention === 'epub' ? dlOpenEpubFailed : dlBadFile)
    }
    return undefined
  }
  const key = taskKey(task)
  store.commit('CUR_OFF_LINE_DATA', { key })
  // The path can't be read back into its five parts: a reload finds the file by the key.
  const params = {
    url: url.split('/').pop()!.split('?')[0] || 'file',
    id: childId || key,
    type,
    resType: fileKind(name),
    noTimeFlag: type === dl.dlcourse ? '0' : '1',
  }
  await router.push({ name: 'profile-offline', params, state: { offlineKey: key } })
}
