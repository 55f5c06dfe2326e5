/*
 * Fetches files through the native transfer plugin, from a given byte on, and finds places in the
 * phone's file system. A transfer has to be created first; progress is then attached to it and the
 * download started on it. `current` is the transfer created last, `running` the one that has
 * started and not yet ended. The store's loading flag lets one download run at a time.
 */
import {
  type FileEntry,
  type FileTransfer,
  type TransferProgress,
  requiredObject,
} from '@/platform/shell'
import { rootVm } from '../session/setVm'
import { guarded, onBoth } from './operation'

export interface TransferRequest {
  /** JSON text of the file's address, `source`, and the byte to start from, `startPos`. */
  uriData: string
  fileURL: string
  /**
   * Becomes the `Range` header: 1024 gives `bytes=1024-`, from that byte to the end, and 0 asks
   * for the whole file.
   */
  start: number
}

let current: FileTransfer | undefined
let running: FileTransfer | undefined

const noTransfer = () => console.warn('downloader is null')

const createDownloadTask = onBoth<TransferRequest, FileEntry>(({ params, resolve, reject }) => {
  const { $store } = rootVm
  // A call that comes during a download, or without params, is dropped: it is neither resolved nor
  // rejected.
  if ($store.state.download.downLoadingStatus || !params) return
  const transfer = current
  if (!transfer) {
    noTransfer()
    return
  }
  const ended =
    <T>(answer: (value: T) => void) =>
    (value: T): void => {
      // An aborted transfer may report its end when the next one already runs.
      if (running === transfer) {
        // Cleared before the caller is answered, so that the answer itself may start the next
        // download.
        running = undefined
        $store.commit('SET_LOADER_DL_STATUS', false)
      }
      answer(value)
    }
  running = transfer
  $store.commit('SET_LOADER_DL_STATUS', true)
  const { uriData, fileURL, start } = params
  const failed = ended(reject)
  try {
    transfer.download(uriData, fileURL, ended(resolve), failed, {
      trustAllHosts: false,
      headers: { Range: `bytes=${start}-` },
    })
  } catch (error) {
    // A plugin that throws calls neither callback, and the flag would stay set and block later
    // downloads.
    failed(error)
  }
})

export const downloadOperations = {
  download_getDownloader: onBoth<[], never, FileTransfer | undefined>(() => current),
  file_applicationStorageDirectory: {
    ...onBoth<[], never, string>(() => requiredObject('FilePlugin').documentsDirectory),
    // Stands after the spread, so it replaces Android's side alone.
    android: () => requiredObject('FilePlugin').externalApplicationStorageDirectory,
  },
  file_resolveLocalFileSystemURL: onBoth<string, FileEntry>(
    guarded(
      ({ params = '', resolve, reject }) =>
        requiredObject('FilePlugin').resolve(params, resolve, reject),
      (error) => console.warn('file:', error),
    ),
  ),
  download_initFileTransfer: onBoth(() => {
    current = requiredObject('TransferPlugin').create()
  }),
  download_createDownloadTask: createDownloadTask,
  /** Answers every progress event of the current transfer. */
  download_taskOnProgress: onBoth<[], TransferProgress>(({ resolve }) => {
    // The listener belongs to this one transfer: it has to be set again after each new one is
    // created.
    if (current) current.progressed = resolve
    else noTransfer()
  }),
}
