import { computed, shallowRef } from 'vue'
import { hasFiles, openLocalFile } from '@/commons/download/files'
import { type DownloadInfo, ownerId, taskKey } from '@/commons/download/queue'
import { settings } from '@/commons/session/settings'
import { storedAddress } from '@/commons/addresses/storedAddress'
import type { KnowledgeItem } from '@/store/knowledge/types'
import { store } from '@/store/store'
import type { StoredFile } from '@/store/sys/fileActions'

const { dl } = settings()

/** The file of an item, and its place in the queue of downloads. */
export function useKnowledgeFile(item: () => KnowledgeItem) {
  const file = shallowRef<StoredFile>()

  const key = computed(() => {
    const { id, resourceId } = item()
    return taskKey({ type: dl.dlknowledge, parentId: id, childId: resourceId })
  })
  const queued = computed(
    (): DownloadInfo | undefined => store.state.download.downloadListInfo[key.value],
  )

  async function getFile(): Promise<StoredFile> {
    const found = await store.dispatch('getEnclosureFile', item().resourceId)
    return (file.value = found as unknown as StoredFile)
  }

  /** Whether the queue can hold the file at all: better known before it is paid for. */
  async function fits({ path }: StoredFile): Promise<boolean> {
    const { isPathFree } = await import('@/commons/download/downloadManager')
    const { id: parentId, resourceId: childId } = item()
    const url = storedAddress(path)
    return isPathFree({ url, userId: ownerId(), type: dl.dlknowledge, parentId, childId })
  }

  const pathOnPhone = (): Promise<string | undefined> =>
    queued.value ? openLocalFile(queued.value.url, queued.value.userId) : Promise.resolve(undefined)

  const isThere = async () => queued.value?.status === dl.finish && Boolean(await pathOnPhone())

  /** Puts the file into the queue, or wakes it there. False when the member or the device refuses. */
  async function fetchFile({ path, extention = '', size = 0 }: StoredFile): Promise<boolean> {
    if (queued.value) return store.dispatch('resumeDownload', { key: key.value })
    const { id, resourceId, name } = item()
    const downSection = {
      id,
      resourceId,
      parentName: name,
      childName: name,
      url: storedAddress(path),
      extention,
      total: size,
    }
    return store.dispatch('startDownload', { downSection, type: dl.dlknowledge })
  }

  return { hasFiles, file, key, queued, getFile, fits, isThere, pathOnPhone, fetchFile }
}
