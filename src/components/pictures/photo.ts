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

const isPicture = (one: EventTarget | null): one is HTMLImageElement =>
  one instanceof HTMLImageElement && !one.classList.contains('emoji')

/** For taps on a text: all its pictures, and which was tapped, unless that leads elsewhere or chooses something. */
export function tappedPhotos({ target, currentTarget }: MouseEvent): [Photo[], number] | undefined {
  if (!isPicture(target) || target.closest('a, button, label')) return undefined
  const pictures = [...(currentTarget as HTMLElement).querySelectorAll('img')].filter(isPicture)
  return [pictures.map(({ src }) => ({ src })), pictures.indexOf(target)]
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
    const picture = await reply.blob()
    // A Wi-Fi's own page may come in its place.
    if (!reply.ok || /html/.test(picture.type)) return false
    const href = URL.createObjectURL(picture)
    Object.assign(document.createElement('a'), { href, download: name || 'photo' }).click()
    setTimeout(() => URL.revokeObjectURL(href), 10_000)
    return true
  } catch {
    return false
  }
}
