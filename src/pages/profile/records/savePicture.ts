import { askPlugin } from '@/commons/plugin/askPlugin'
import { saveToDevice } from '@/components/pictures/photo'
import { shareBy, socialApp } from '@/components/share/socialApp'
import { nativeObject } from '@/platform/shell'

const dataAddress = (blob: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.addEventListener('load', () => resolve(reader.result as string))
    reader.addEventListener('error', () => reject(reader.error!))
    reader.readAsDataURL(blob)
  })

/** With the ending of its kind, without which other apps can't open it. */
const fileName = (name: string, { type }: Blob) =>
  `${name.replace(/[\\/:*?"<>|]/g, ' ')}.${type === 'image/jpeg' ? 'jpg' : 'png'}`

/** A picture that the page drew: the phone can't reach its address, and takes the data instead. */
export async function savePicture(blob: Blob, name: string): Promise<boolean> {
  if (nativeObject('PhotoLibraryPlugin')) {
    await askPlugin('saveImageDataToLibrary', await dataAddress(blob))
    return true
  }
  const src = URL.createObjectURL(blob)
  const isSaved = await saveToDevice({ src, name: fileName(name, blob) })
  URL.revokeObjectURL(src)
  return isSaved
}

const fileOf = (blob: Blob, name: string) =>
  new File([blob], fileName(name, blob), { type: blob.type })

/** Web views have no share sheet of their own; the shell brings the phone's. */
const ownSheet = () => socialApp('SMS')

export async function maySharePictures(): Promise<boolean> {
  const files = [fileOf(new Blob([], { type: 'image/png' }), 'picture')]
  return Boolean((await ownSheet()) || navigator.canShare?.({ files }))
}

export async function sharePicture(blob: Blob, name: string): Promise<void> {
  const sheet = await ownSheet()
  if (sheet) await shareBy(sheet, { title: name, image: await dataAddress(blob) })
  else await navigator.share({ title: name, files: [fileOf(blob, name)] })
}
