import { startPlugin } from '@/commons/plugin/plugins'
import { rootVm } from '@/commons/setVm'
import { isAndroid, isIOS } from '@/commons/utils/env'
import { nativeObject } from '@/platform/shell'
import type { StoredFile } from '@/store/sys/fileActions'

export type PictureSource = 'album' | 'camera'

export const hasNativeCamera = (): boolean =>
  (isAndroid || isIOS) && Boolean(nativeObject('NativeBridge'))

/** The shell's own screens take the pictures and upload them. Nothing comes back from a cancelled one. */
export function takeNatively(source: PictureSource, most: number): Promise<StoredFile[]> {
  const item = { type: 'photo' as const, source, count: source === 'camera' ? 1 : most }
  return new Promise((resolve, reject) => {
    const taken = (answer: unknown) => {
      try {
        resolve(storedFiles(answer))
      } catch (error) {
        reject(error as Error)
      }
    }
    startPlugin('openMedia', {
      androidParams: [item],
      iosParams: [item],
      androidSuc: taken,
      iosSuc: taken,
      androidFailed: reject,
      iosFailed: reject,
    })
  })
}

/** One record or a list of them, as a value or as a JSON text. */
function storedFiles(answer: unknown): StoredFile[] {
  const value: unknown = typeof answer === 'string' && answer ? JSON.parse(answer) : answer
  return value ? ([value].flat() as StoredFile[]) : []
}

/** Lets the browser ask for pictures. It says nothing about a cancelled choice. */
export function choose(source: PictureSource, most: number, chosen: (files: File[]) => void): void {
  const input = Object.assign(document.createElement('input'), {
    type: 'file',
    accept: 'image/*',
    multiple: most > 1 && source === 'album',
  })
  if (source === 'camera') input.setAttribute('capture', 'environment')
  input.addEventListener('change', () => chosen([...(input.files ?? [])].slice(0, most)))
  input.click()
}

export const upload = (files: File[]): Promise<StoredFile[]> =>
  Promise.all(files.map((file) => rootVm.$store.dispatch('uploadFile', file)))
