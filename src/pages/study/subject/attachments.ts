import type { RouteLocationRaw } from 'vue-router'
import { fileKind } from '@/components/documents/fileKind'
import { store } from '@/store/store'
import type { Attachment } from '@/store/study/types'

/** The back end shows them as PDF. */
const OFFICE = ['doc', 'docx', 'xls', 'xlsx', 'ppt', 'pptx']
/** For files that nothing tells the type of. */
const UNKNOWN = 'pdf'

const extensionOf = (name: string) => /\.(\w+)$/.exec(name)?.[1]?.toLowerCase()

/** Where an attachment opens: its viewer, the phone's own reader, or nowhere. */
export async function attachmentRoute({
  id,
  name,
}: Attachment): Promise<RouteLocationRaw | 'archive' | 'reader'> {
  const type = extensionOf(name) ?? (await storedType(String(id))) ?? UNKNOWN
  const kind = fileKind(type)
  if (kind === 'archive') return kind
  if (kind === 'document' && !OFFICE.includes(type)) return 'reader'
  return { name: 'subject-details-download', params: { id, name: name || String(id), type } }
}

async function storedType(id: string): Promise<string | undefined> {
  const file = await store.dispatch('getFileInfo', id).catch(() => undefined)
  return file?.extention?.toLowerCase() || extensionOf(file?.filename ?? '')
}
