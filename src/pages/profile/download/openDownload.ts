import type { Router } from 'vue-router'
import { getDownloadPath, openLocalFile } from '@/commons/download/files'
import { type DownloadInfo, taskKey } from '@/commons/download/queue'
import { messageBox, toast } from '@/commons/screen/feedback'
import { settings } from '@/commons/session/settings'
import { rootVm } from '@/commons/session/setVm'
import { fileKind } from '@/components/documents/fileKind'
import { openDocument } from '@/components/documents/openDocument'
import { texts } from '@/i18n'
import { store } from '@/store/store'

const { dl } = settings()

/** Opens a file that has arrived: in the player here, or in the phone's reader for its kind. */
export async function openDownload(task: DownloadInfo, router: Router): Promise<void> {
  const { url, userId, extention, type, childId } = task
  const isThere = await openLocalFile(url, userId).catch(() => undefined)
  if (!isThere) return offerAgain(task)
  const kind = fileKind(extention || url.split('?')[0]!)
  // The player times what is read of a course, wherever the phone shows it.
  const isTimed = type === dl.dlcourse && kind === 'document'
  if (kind === 'archive' || (kind === 'document' && !isTimed))
    return openDocument(getDownloadPath(task), extention)
  const key = taskKey(task)
  store.commit('CUR_OFF_LINE_DATA', { key })
  // The path can't be read back into its five parts: a reload finds the file by the key.
  const params = {
    url: url.split('/').pop()!.split('?')[0] || 'file',
    id: childId || key,
    type,
    resType: kind,
    noTimeFlag: type === dl.dlcourse ? '0' : '1',
  }
  await router.push({ name: 'profile-offline', params, state: { offlineKey: key } })
}

/** The phone may have cleared the file away. */
async function offerAgain(task: DownloadInfo): Promise<void> {
  const { dlBadFile: message, dlAgain: confirm, dlExit: cancel } = texts.profileStrings
  if (!rootVm.isConnectNetwork) return toast(message)
  if ((await messageBox({ message, confirm, cancel })) !== 'confirm') return
  await store.dispatch('resumeDownload', { key: taskKey(task) }).catch(console.warn)
}
