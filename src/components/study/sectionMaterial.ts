import { getFilePreviewUrl } from '@/commons/format/covers'
import { getLocalBackendUrl, joinPath } from '@/commons/addresses/globalMethods'
import { mediaAddress } from '@/commons/download/mediaAddress'
import { framedAddress } from '@/commons/addresses/trustedSites'
import { store } from '@/store/store'
import { filesOf } from '@/store/study/recordings'
import type { RecordingFile } from '@/store/study/types'
import { extensionOf, isForReader, playerKind } from '../documents/fileKind'
import type { VideoSource } from '@/commons/screen/mediaOptions'
import { type LearningItem, type SectionPlayer, playerOf } from './openItem'

/** What a player needs to show a section. */
export interface Material {
  player: SectionPlayer | 'text'
  /** Of a recording: its renditions. */
  sources?: VideoSource[]
  /** Of a video that can be listened to as well. */
  sound?: VideoSource | undefined
  url?: string | undefined
  /** Of a document on this phone that its own reader opens. */
  path?: string
  /** Its name, where the player has the screen to itself. */
  title?: string
  /** Of a file on this phone: writes down where the member is in it. */
  keepPlace?: (place: { lessonLocation: number; resourceTotalTime: number }) => void
}
export type StudyItem = LearningItem & { url?: string | undefined }

const sourceOf = ({ path, size, def, name }: RecordingFile): VideoSource => ({
  src: mediaAddress(joinPath(getLocalBackendUrl(), path)),
  ...(size !== undefined && { size }),
  ...(def !== undefined && { def }),
  ...(name !== undefined && { name }),
})

export async function sectionMaterial(section: StudyItem): Promise<Material> {
  const player = playerOf(section.sectionType)!
  const id = String(section.resourceId)
  if (player === 'video' || player === 'audio') {
    const { files, audio } = await filesOf(id)
    if (!files?.length) throw new Error(`no file of ${id}`)
    return { player, sources: files.map(sourceOf), sound: audio ? sourceOf(audio) : undefined }
  }
  if (player === 'url') return { player, url: framedAddress(section.url ?? '') }
  return {
    player: player === 'pdf' ? await documentPlayer(id) : player,
    url: getFilePreviewUrl(id),
  }
}

async function documentPlayer(id: string): Promise<'pdf' | 'text' | 'ebook'> {
  const file = await store.dispatch('getFileInfo', id).catch(() => undefined)
  const type = file?.extention || extensionOf(file?.filename) || 'pdf'
  if (isForReader(type)) return 'ebook'
  return playerKind(type) === 'text' ? 'text' : 'pdf'
}
