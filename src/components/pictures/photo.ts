import { askPlugin } from '@/commons/plugin/askPlugin'
import type { Time } from '@/commons/format/time'
import { nativeObject } from '@/platform/shell'

export interface Photo {
  src: string
  name?: string
  createTime?: Time
  /** Screens that share their records with the desktop site size them. */
  w?: number
  h?: number
}

/** Into the phone's photo library, or as a download of the browser. */
export async function saveToDevice({ src, name }: Photo): Promise<boolean> {
  if (!nativeObject('PhotoLibraryPlugin')) return download(src, name)
  return askPlugin('saveImageByUrl', src).then(
    () => true,
    () => false,
  )
}

async function download(src: string, name = ''): Promise<boolean> {
  try {
    const reply = await fetch(src)
    if (!reply.ok) return false
    const href = URL.createObjectURL(await reply.blob())
    Object.assign(document.createElement('a'), { href, download: name || 'photo' }).click()
    setTimeout(() => URL.revokeObjectURL(href), 10_000)
    return true
  } catch {
    return false
  }
}
