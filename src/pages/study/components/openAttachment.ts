import type { RouteLocationRaw } from 'vue-router'
import { toast } from '@/commons/screen/feedback'
import { rootVm } from '@/commons/session/setVm'
import { extensionOf, fileKind, isForReader } from '@/components/documents/fileKind'
import { texts } from '@/i18n'
import { staying } from '@/store/staying'
import { store } from '@/store/store'
import type { Attachment } from '@/store/study/types'

/** For files that nothing tells the type of. */
const UNKNOWN = 'pdf'

/** Opens a file of a course or subject: in the viewer, in the phone's own reader, or not at all. */
export async function openAttachment(
  { id, name }: Attachment,
  read: (id: string) => unknown,
  viewer: (file: { id: string; name: string; type: string }) => RouteLocationRaw,
): Promise<void> {
  const isHere = staying()
  const type = extensionOf(name) ?? (await storedType(String(id))) ?? UNKNOWN
  if (!isHere()) return undefined
  if (fileKind(type) === 'archive') return toast(texts.commonsStrings.lookRarFile)
  if (isForReader(type)) return void read(String(id))
  await rootVm.$router.push(viewer({ id: String(id), name: name || String(id), type }))
}

async function storedType(id: string): Promise<string | undefined> {
  const file = await store.dispatch('getFileInfo', id).catch(() => undefined)
  return file?.extention?.toLowerCase() || extensionOf(file?.filename)
}
