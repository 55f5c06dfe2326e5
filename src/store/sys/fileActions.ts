import { sysAPI } from '@/api/sys'
import { http } from '@/commons/network/http'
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

/** A phone's picture over a slow line takes its time. */
const PATIENCE = 120_000

export function uploadFile(_: Context, file: File): Promise<StoredFile> {
  const form = new FormData()
  form.append('file', file, file.name)
  return http.post(sysAPI().uploadFile, form, { timeout: PATIENCE })
}
