import { askPlugin } from '@/commons/plugin/askPlugin'
import { toldRecord } from '@/commons/plugin/toldRecord'
import { toast } from '@/commons/screen/feedback'
import { texts } from '@/i18n'
import { isAndroid, isIOS } from '@/platform/env'
import { nativeObject } from '@/platform/shell'
import type { StoredFile } from '@/store/sys/fileActions'

export type PictureSource = 'album' | 'camera'

export const hasNativeCamera = (): boolean =>
  (isAndroid || isIOS) && Boolean(nativeObject('NativeBridge'))

/** Beside a mouse the browser's own dialog is all there is to choose from. */
export const asksAtOnce = (): boolean =>
  !hasNativeCamera() && window.matchMedia('(hover: hover) and (pointer: fine)').matches

/** The shell's own screens take the pictures and upload them. Nothing comes back from a cancelled one. */
export async function takeNatively(source: PictureSource, most: number): Promise<StoredFile[]> {
  const count = source === 'camera' ? 1 : most
  const answer = await askPlugin('openMedia', [{ type: 'photo', source, count }])
  return storedFiles(answer, (file) => (file.id ? [file as unknown as StoredFile] : []))
}

type Told = Record<string, string | undefined>

/**
 * What a shell's answer names, in a record or a list. It may hand on that the back end refused a file: then `filesOf`
 * finds none in its record.
 */
export function storedFiles(
  answer: unknown,
  filesOf: (record: Told) => StoredFile[],
): StoredFile[] {
  const found = toldRecord<Told | Told[]>(answer)
  if (answer && !found) throw new Error(String(answer))
  const files = [found ?? []].flat().map(filesOf)
  if (files.some(({ length }) => !length)) void toast(texts.componentsStrings.componentsUploadError)
  return files.flat()
}

let asking: HTMLInputElement | undefined

/** The camera on the back of the phone, or the one that looks at the member. */
type Camera = 'environment' | 'user'

/** Lets the browser ask for files, or take one by a camera. It says nothing about a cancelled choice. */
export function choose(
  kind: 'image' | 'video',
  chosen: (files: File[]) => void,
  { camera, areSeveral = false }: { camera?: Camera | false; areSeveral?: boolean },
): void {
  const input = Object.assign(document.createElement('input'), {
    type: 'file',
    accept: `${kind}/*`,
    multiple: areSeveral && !camera,
    hidden: true,
  })
  if (camera) input.setAttribute('capture', camera)
  input.addEventListener('change', () => chosen([...(input.files ?? [])]))
  // While the member chooses, iOS clears away an input that isn't in the page, and the file gets lost.
  asking?.remove()
  asking = input
  document.body.append(input)
  input.click()
}
