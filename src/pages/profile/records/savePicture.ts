import { saveToDevice } from '@/components/pictures/photo'
import { askPlugin } from '@/commons/plugin/askPlugin'
import { nativeObject } from '@/platform/shell'

const dataAddress = (blob: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.addEventListener('load', () => resolve(reader.result as string))
    reader.addEventListener('error', () => reject(reader.error!))
    reader.readAsDataURL(blob)
  })

/** A picture that the page drew: the phone can't reach its address, and takes the data instead. */
export async function savePicture(blob: Blob, name: string): Promise<boolean> {
  if (nativeObject('PhotoLibraryPlugin')) {
    await askPlugin('saveImageDataToLibrary', await dataAddress(blob))
    return true
  }
  const src = URL.createObjectURL(blob)
  const isSaved = await saveToDevice({ src, name })
  URL.revokeObjectURL(src)
  return isSaved
}
