import { getFilePreviewUrl } from '@/commons/format/covers'
import { storedAddress } from '@/commons/addresses/storedAddress'
import { mediaAddress } from '@/commons/download/mediaAddress'
import { framedAddress } from '@/commons/addresses/trustedSites'
import { store } from '@/store/store'
import { filesOf } from '@/store/study/recordings'
import type { Recording, RecordingFile } from '@/store/study/types'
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

const addressOf = ({ path }: RecordingFile) => mediaAddress(storedAddress(path))

/** The renditions of a recording, and its sound alone. */
async function recordingOf(id: string): Promise<Pick<Material, 'sources' | 'sound'>> {
  const { files, audio } = await filesOf(id)
  if (!files?.length) throw new Error(`no file of ${id}`)

  const sourceOf = (
    file: RecordingFile,
    find: (recording: Recording) => RecordingFile | null | undefined,
  ): VideoSource => ({
    src: addressOf(file),
    ...(file.size !== undefined && { size: file.size }),
    ...(file.def !== undefined && { def: file.def }),
    ...(file.name !== undefined && { name: file.name }),
    async renewed() {
      const found = find(await filesOf(id))
      return found ? addressOf(found) : undefined
    },
  })

  return {
    sources: files.map((file, place) => sourceOf(file, (recording) => recording.files[place])),
    sound: audio ? sourceOf(audio, (recording) => recording.audio) : undefined,
  }
}

export async function sectionMaterial(section: StudyItem): Promise<Material> {
  const player = playerOf(section.sectionType)!
  const id = String(section.resourceId)
  if (player === 'video' || player === 'audio') return { player, ...(await recordingOf(id)) }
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
