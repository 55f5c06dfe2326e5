import { watch } from 'vue'
import type { TransferProgress } from '@/platform/shell'
import { toast } from '../screen/feedback'
import { startPlugin } from '../plugin/plugins'
import { rootVm } from '../session/setVm'
import { isAndroid } from '@/platform/env'
import {
  type Download,
  entryAt,
  fileOf,
  getDownloadPath,
  hasFiles,
  removeAt,
  sizeAt,
} from './files'
import { noteFetched } from './fetched'
import { mayBeginLater, setUnasked } from './queue'
import { isBusy, resume, transfer } from './transfer'

export interface SingleDownload extends Download {
  progress?: (progress: TransferProgress) => void
  /** Says with toasts that it begins and that it failed. */
  toast?: boolean
  /** Bytes of the whole file. */
  size?: number
}

/**
 * Fetches one file beside the queue, or what is missing of it. Android's screens go on with the file
 * itself, those of iOS with its path.
 */
export async function simpleDownload(download: SingleDownload): Promise<File | string> {
  // A start picture is for the next run: nobody waits for it.
  const isAwaited = download.flag !== 'img'
  if (isAwaited) rootVm.loaded = true
  try {
    if (!hasFiles()) throw new Error('no files on this device')
    const path = getDownloadPath(download)
    if (!(await isThere(path, download))) {
      if (isAwaited) noteFetched(download.url, download.userId)
      await fetchFile(path, download)
    }
    return isAndroid ? await fileOf(await entryAt(path)) : path
  } catch (error) {
    if (download.toast) void toast('下载失败', 2000, 'middle')
    console.warn('download failed:', error)
    throw error
  } finally {
    if (isAwaited) rootVm.loaded = false
  }
}

async function isThere(path: string, { flag, size }: SingleDownload): Promise<boolean> {
  const onDevice = await sizeAt(path)
  return onDevice > 0 && (flag === 'img' || onDevice === size)
}

async function fetchFile(path: string, download: SingleDownload): Promise<void> {
  const { url, flag, size = 0, progress } = download
  const rest = await resume({ url, path, total: size })
  if (rest.isWhole) return
  const mayGoOn = mayBeginLater()
  const paused = flag === 'img' ? undefined : await makeRoom()
  if (isBusy()) throw new Error('another transfer is running')
  if (download.toast) void toast('正在下载', 2000, 'middle')
  startPlugin('download_initFileTransfer')
  try {
    await transfer({ url, path, total: size }, rest, progress)
  } catch (error) {
    // A start picture counts as complete as soon as it exists.
    if (flag === 'img') await removeAt(path)
    throw error
  } finally {
    if (paused && mayGoOn()) goOn(paused)
  }
}

/** What the member waits for goes first: the queue steps back, and another single file ends before it. */
async function makeRoom(): Promise<string | undefined> {
  const { $store } = rootVm
  const { download } = $store.state
  const own = Object.keys(download.downloaderList).find((key) => download.downloaderList[key])
  if (own) $store.commit('REMOVE_DOWNLOADER', own)
  if (!download.downLoadingStatus) return own
  await new Promise<void>((resolve) => {
    const stop = watch(
      () => download.downLoadingStatus,
      (runs) => {
        if (runs) return
        stop()
        resolve()
      },
      { flush: 'sync' },
    )
  })
  return own
}

/** The member has agreed to that transfer already. */
function goOn(key: string): void {
  setUnasked(true)
  rootVm.$store.dispatch('resumeDownload', { key }).catch(console.warn)
}
