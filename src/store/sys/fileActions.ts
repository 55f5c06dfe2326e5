import { questionAPI } from '@/api/ask'
import { sysAPI } from '@/api/sys'
import { type Fields, HttpFailure, http } from '@/commons/network/http'
import { watchedCarrier } from '@/commons/network/watchedCarrier'
import type { Context } from '../types'
import { isHeic, smallerPicture } from './smallerPicture'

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
  /** A picture within the text of a post. */
  isInPost?: boolean
  /** Shown small wherever its member is named. */
  isPortrait?: boolean
  /** Taken also where no browser shows it. */
  isAnyFile?: boolean
}

const FORMAT_UNSUPPORTED = 900003

export async function uploadFile(
  _: Context,
  { file, progressed = () => {}, signal, isVideo, isInPost, isPortrait, isAnyFile }: Upload,
): Promise<StoredFile> {
  const sent = isVideo ? file : await smallerPicture(file, isPortrait)
  if (isHeic(sent) && !isAnyFile) throw new HttpFailure(400, { errorCode: FORMAT_UNSUPPORTED })
  const form = new FormData()
  form.append('file', sent, sent.name)
  const carrier = watchedCarrier(progressed, signal)
  const { uploadFile: pictures, uploadVideo: videos } = sysAPI()
  const url = isVideo ? videos : isInPost ? questionAPI().articleUploadImg : pictures
  return http.post(url, form, { timeout: PATIENCE, carrier })
}

export const getFileArr = (_: Context, ids: string[]): Promise<Fields[]> =>
  http.ask(sysAPI().getFileArr, { ids: ids.join(',') })
