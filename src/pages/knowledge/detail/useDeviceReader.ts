/*
 * Brings a book onto the phone and hands it to a reader there. `read` opens a file that is already
 * there, or else queues it and notes in `start` that the member waits. `openEpubWithNative` is
 * handed out too, to open the book later, and ends the waiting. A watcher ends it when the
 * download fails.
 */
import { computed, ref, watch } from 'vue'
import { isBusy } from '@/commons/download/transfer'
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
  // Covers the time before `start` is known, so a second tap can't ask twice.
  const isAsking = ref(false)
  /** A paused download doesn't come by itself: the next tap wakes it. */
  const isComing = computed(() => isAsking.value || (start.value && isBusy()))

  async function read(): Promise<void> {
    if (isComing.value) return
    isAsking.value = true
    try {
      if (await isThere()) await openEpubWithNative()
      else start.value = await fetchFile(await getFile())
    } catch (failure) {
      // Also clears a waiting left from an earlier tap, which would otherwise go on after the
      // failure.
      start.value = false
      void toastFailure(failure, texts.knowledgeStrings.knowledgeMsg5)
    } finally {
      isAsking.value = false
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
      // The store reports failures of whatever is queued. One of another file, or of a book nobody
      // waits for, is passed over.
      if (!start.value || !failed || failed.key !== key.value) return
      start.value = false
      void toast(texts.commonsStrings.settingsdownloadFail)
    },
  )

  return { hasFiles, file, start, isComing, docDownloadID: key, read, openEpubWithNative }
}
