import type { TransferProgress } from '@/platform/shell'
import { askPlugin } from '../plugin/askPlugin'
import { startPlugin } from '../plugin/plugins'
import { rootVm } from '../session/setVm'
import { fileOf, nativePath, removeAt, sizeAt } from './files'

export interface Target {
  url: string
  path: string
  /** Bytes of the whole file, as somebody said. */
  total: number
  /** What the bytes on the device are a part of. */
  version?: string | undefined
}

interface Source {
  /** Bytes of the file on the server; 0 when it doesn't say. */
  total: number
  version: string
  /** The server sends the whole file, whatever part of it is asked for. */
  isAlwaysWhole?: boolean
}

/** Where a transfer has to go on. */
export interface Resumption extends Omit<Source, 'isAlwaysWhole'> {
  start: number
  isWhole: boolean
}

/** Goes on behind the bytes on the device, unless the server has another file by now. */
export async function resume({ url, path, total, version }: Target): Promise<Resumption> {
  const [onDevice, { isAlwaysWhole, ...source }] = await Promise.all([sizeAt(path), look(url)])
  const isOther = Boolean(version && source.version && version !== source.version)
  const isTooLong = source.total > 0 && onDevice > source.total
  const isWhole = onDevice > 0 && onDevice === (source.total || total)
  // The device would write the whole file behind the part that it has.
  const isUseless = isAlwaysWhole && !isWhole
  if (onDevice && (isOther || isTooLong || isUseless)) {
    await removeAt(path)
    return { ...source, start: 0, isWhole: false }
  }
  return {
    total: source.total,
    version: source.version || (version ?? ''),
    start: onDevice,
    isWhole,
  }
}

/** Asks for a single byte: the answer tells the file's size and version. */
async function look(url: string): Promise<Source> {
  const unknown = { total: 0, version: '' }
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), 5000)
  try {
    const { status, headers } = await fetch(encoded(url), {
      headers: { Range: 'bytes=0-0' },
      cache: 'no-store',
      signal: abort.signal,
    })
    if (status !== 206) return { ...unknown, isAlwaysWhole: status === 200 }
    const total = Number(/\/(\d+)$/.exec(headers.get('Content-Range') ?? '')?.[1] ?? 0)
    const mark = headers.get('ETag') ?? headers.get('Last-Modified') ?? ''
    return { total, version: total || mark ? `${total} ${mark}` : '' }
  } catch {
    // The transfer itself will tell what is wrong.
    return unknown
  } finally {
    clearTimeout(timer)
    abort.abort()
  }
}

/** Addresses come with and without escapes; escaping those twice would name another file. */
const encoded = (url: string) => encodeURI(url).replace(/%25([\da-f]{2})/gi, '%$1')

/** So long without a single byte, in ms, a transfer won't end by itself. */
const SILENCE = 30_000

export class Stalled extends Error {}

/** Rejects once nothing has been heard for too long; `heard` tells of every sign of life. */
function silence() {
  let timer: ReturnType<typeof setTimeout> | undefined
  let end = (_: Stalled) => {}
  const stalled = new Promise<never>((_, reject) => (end = reject))
  const stop = () => clearTimeout(timer)
  function heard(): void {
    stop()
    timer = setTimeout(() => end(new Stalled('no progress')), SILENCE)
  }
  heard()
  return { stalled, heard, stop }
}

/** Runs the device's current transfer to the end of the file. */
export async function transfer(
  { url, path, total: told }: Pick<Target, 'url' | 'path' | 'total'>,
  { start, total }: Pick<Resumption, 'start' | 'total'>,
  progressed: (progress: TransferProgress) => void = () => {},
): Promise<File> {
  const ended = askPlugin('download_createDownloadTask', {
    uriData: JSON.stringify({ source: encoded(url), startPos: start }),
    fileURL: nativePath(path),
    start,
  })
  const { stalled, heard, stop } = silence()
  let bytes = 0
  const onProgress = (progress: TransferProgress) => {
    if (progress.loaded > bytes) heard()
    bytes = progress.loaded
    progressed(progress)
  }
  startPlugin('download_taskOnProgress', { androidSuc: onProgress, iosSuc: onProgress })
  const running = startPlugin('download_getDownloader')
  const entry = await Promise.race([ended, stalled])
    .catch((error: unknown) => {
      if (error instanceof Stalled) {
        running?.abort()
        // A shell that lost the transfer may never report its end.
        rootVm.$store.commit('SET_LOADER_DL_STATUS', false)
      }
      throw error
    })
    .finally(stop)
  const file = await fileOf(entry)
  if (total && file.size !== total) throw new Error(`${file.size} bytes of ${total}`)
  // Nobody could look whether it is still the same file: the rest may be of another one, or the whole once more.
  if (!total && start && start < told && file.size !== told) {
    await removeAt(path)
    throw new Error(`${file.size} bytes of ${told}`)
  }
  return file
}

/** The device transfers one file at a time; the queue also counts while it prepares its next one. */
export function isBusy(): boolean {
  const { downLoadingStatus, downloaderList } = rootVm.$store.state.download
  return downLoadingStatus || Object.values(downloaderList).some(Boolean)
}
