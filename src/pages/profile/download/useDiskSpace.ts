/*
 * Measures used and free space at the start, every ten seconds, and whenever the download flag or
 * the pending removal changes. The result is undefined until a free size has been read.
 */
import { computed, onBeforeUnmount, ref, watch } from 'vue'
import { filesRemoved } from '@/commons/download/downloadManager'
import { getLocalDirectorySize, hasFiles } from '@/commons/download/files'
import { ownerId } from '@/commons/download/queue'
import { startPlugin } from '@/commons/plugin/plugins'
import { isIOS } from '@/platform/env'
import { store } from '@/store/store'

/** What the downloads take on this phone, and how much is free. Browsers tell neither. */
export function useDiskSpace() {
  const measured = ref<{ used: number | undefined; free: number }>()
  const { download } = store.state
  // Stands in for the measured size: it adds up the bytes that the queue's tasks have brought so
  // far.
  const inQueue = () =>
    Object.values(download.downloadListInfo).reduce((sum, { progress }) => sum + progress, 0)

  // Only the iOS call can reject; the Android one has no failure callback. Android may also answer
  // with a string, hence the Number() below.
  const freeBytes = () =>
    isIOS
      ? new Promise<number>((resolve, reject) =>
          startPlugin('iosGetFreeSize', { iosSuc: resolve, iosFailed: reject }),
        )
      : new Promise<number | string>((resolve) =>
          startPlugin('androidGetSDSize', { androidSuc: resolve }),
        )

  async function read(): Promise<void> {
    if (!hasFiles()) return
    // Waits for files being deleted, which would otherwise still count as used.
    await filesRemoved.value
    const [free, size] = await Promise.all([
      freeBytes().catch(() => Number.NaN),
      getLocalDirectorySize(ownerId()).catch(() => undefined),
    ])
    // A failed reading is NaN and leaves the last good measurement standing.
    if (Number.isFinite(Number(free))) measured.value = { used: size, free: Number(free) }
  }
  void read()
  watch([() => download.downStatusFlag, filesRemoved], read)
  const timer = setInterval(read, 10_000)
  onBeforeUnmount(() => clearInterval(timer))

  return computed(() => {
    const { used, free } = measured.value ?? {}
    return free === undefined ? undefined : { used: used ?? inQueue(), free }
  })
}
