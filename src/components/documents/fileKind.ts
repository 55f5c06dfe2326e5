export type FileKind = 'pdf' | 'audio' | 'video' | 'image' | 'archive' | 'document'

const extensions: Partial<Record<FileKind, string[]>> = {
  pdf: ['pdf'],
  audio: ['mp3', 'm4a', 'aac', 'wav', 'ogg'],
  video: ['mp4', 'm4v', 'mov', 'webm'],
  image: ['jpg', 'jpeg', 'png', 'gif', 'webp', 'bmp', 'svg'],
  archive: ['zip', 'rar', '7z', 'tar', 'gz'],
}

/** What can show a file, by its extension or name. Documents are for the phone's own readers. */
export function fileKind(name?: string | null): FileKind {
  const extension = (name ?? '').toLowerCase().split('.').at(-1)!
  const [kind = 'document'] =
    Object.entries(extensions).find(([, known]) => known.includes(extension)) ?? []
  return kind as FileKind
}
