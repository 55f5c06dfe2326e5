import { ref, watch } from 'vue'
import { toast, toastFailure } from '@/commons/screen/feedback'
import { openDocument } from '@/components/documents/openDocument'
import { texts } from '@/i18n'
import type { KnowledgeItem } from '@/store/knowledge/types'
import { store } from '@/store/store'
import { useKnowledgeFile } from './useKnowledgeFile'

/** Fetches a book through the queue of downloads and opens it with the phone's reader. */
export function useDeviceReader(item: () => KnowledgeItem) {
  const { hasFiles, file, key, queued, getFile, fetchFile, isThere, pathOnPhone } =
    useKnowledgeFile(item)
  /** The member waits for the book. */
  const start = ref(false)

  async function read(): Promise<void> {
    if (start.value) return
    if (await isThere()) return openEpubWithNative()
    start.value = true
    try {
      start.value = await fetchFile(await getFile())
    } catch (failure) {
      start.value = false
      void toastFailure(failure, texts.knowledgeStrings.knowledgeMsg5)
    }
  }

  async function openEpubWithNative(): Promise<void> {
    start.value = false
    const path = await pathOnPhone()
    if (path) openDocument(path, queued.value?.extention)
    else void toast(texts.knowledgeStrings.knowledgeMsg5)
  }

  watch(
    () => store.state.download.failedkey,
    (failed) => {
      if (!start.value || !failed || failed.key !== key.value) return
      start.value = false
      void toast(texts.commonsStrings.settingsdownloadFail)
    },
  )

  return { hasFiles, file, start, docDownloadID: key, read, openEpubWithNative }
}
