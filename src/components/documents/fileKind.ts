import { keepsDownloads } from '@/commons/device/abilities'
import { hasFiles } from '@/commons/download/files'

export type FileKind = 'pdf' | 'audio' | 'video' | 'image' | 'archive' | 'document'

const extensions: Partial<Record<FileKind, string[]>> = {
  pdf: ['pdf'],
  audio: ['mp3', 'm4a', 'aac', 'wav', 'ogg'],
  video: ['mp4', 'm4v', 'mov', 'webm'],
  image: ['jpg', 'jpeg', 'jfif', 'png', 'gif', 'webp', 'bmp', 'svg'],
  archive: ['zip', 'rar', '7z', 'tar', 'gz'],
}

/** The back end shows them as PDF. */
const OFFICE = ['doc', 'docx', 'xls', 'xlsx', 'ppt', 'pptx']
/** These, too, where the phone keeps no file that it could open itself. */
const RARER = 'docm dot dotx rtf wps xlsm csv et pptm pps ppsx dps odt ods odp'.split(' ')

const isPreviewed = (name?: string | null) =>
  [...OFFICE, ...(keepsDownloads() ? [] : RARER)].includes(lastPart(name))

/** The extension that a name ends in, if any: a version number, as in "V2.0", is none. */
export const extensionOf = (name?: string | null): string | undefined =>
  /\.([a-z]\w*|7z)$/i.exec(name ?? '')?.[1]?.toLowerCase()

const lastPart = (name?: string | null) => (name ?? '').toLowerCase().split('.').at(-1)!

/** What can show a file itself, by its extension or name. */
export function fileKind(name?: string | null): FileKind {
  const extension = lastPart(name)
  const [kind = 'document'] =
    Object.entries(extensions).find(([, known]) => known.includes(extension)) ?? []
  return kind as FileKind
}

/** Invoices and official letters. */
const FIXED = 'ofd'

/** No frame shows them: it would stay blank. */
export const isForNoFrame = (name?: string | null): boolean =>
  ['pdf', 'archive'].includes(fileKind(name)) ||
  [...OFFICE, ...RARER, FIXED].includes(lastPart(name))

export const isPlainText = (name?: string | null): boolean => lastPart(name) === 'txt'

/** Whether there is nothing but the phone's own readers to show it. Without an app a text is shown as it is. */
export const isForReader = (name?: string | null): boolean =>
  fileKind(name) === 'document' && !isPreviewed(name) && (hasFiles() || !isPlainText(name))

/** How a file is shown. */
export const playerKind = (name?: string | null): FileKind | 'text' =>
  isPlainText(name) ? 'text' : fileKind(name)
