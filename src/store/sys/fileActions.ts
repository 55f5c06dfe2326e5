import { sysAPI } from '@/api/sys'
import { http } from '@/commons/network/http'
import { watchedCarrier } from '@/commons/network/watchedCarrier'
import type { Context } from '../types'

/** A file as the back end keeps it. */
export interface StoredFile {
  id: string
  path: string
  filename?: string
  /** Spelled as the back end does. */
  extention?: string
  size?: number
}

/** Of a whole upload. One that stands still ends sooner. */
const PATIENCE = 15 * 60_000

export interface Upload {
  file: File
  /** Told how much is under way, from 0 to 1. */
  progressed?: (share: number) => void
  signal?: AbortSignal
  /** Goes another way: pictures are checked and made smaller. */
  isVideo?: boolean
}

export function uploadFile(
  _: Context,
  { file, progressed = () => {}, signal, isVideo }: Upload,
): Promise<StoredFile> {
  const form = new FormData()
  form.append('file', file, file.name)
  const carrier = watchedCarrier(progressed, signal)
  const { uploadFile: pictures, uploadVideo: videos } = sysAPI()
  return http.post(isVideo ? videos : pictures, form, { timeout: PATIENCE, carrier })
}
