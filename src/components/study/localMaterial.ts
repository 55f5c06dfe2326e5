import { entryAt, fileOf, nativePath, openLocalFile } from '@/commons/download/files'
import type { DownloadInfo } from '@/commons/download/queue'
import { settings } from '@/commons/session/settings'
import { OffCSDao } from '@/dao/study/course/OffCSDao'
import { isAndroid } from '@/platform/env'
import { nativeObject } from '@/platform/shell'
import { type Id, sameId } from '@/store/records'
import { store } from '@/store/store'
import { keptPlace } from '@/store/study/keptStudy'
import { SectionType } from '@/store/study/types'
import { fileKind } from '../documents/fileKind'
import type { Material } from './sectionMaterial'

const { dl } = settings()

/** Where the member is in a downloaded file. It outlives the study that was sent. */
interface Place {
  lessonLocation: number | string
  resourceTotalTime: number
}

export interface LocalMaterial extends Material {
  section: {
    id: string
    resourceId: string
    name: string
    sectionType: number
    lessonLocation: number | string
  }
  /** Gives the file back to the phone. */
  release: () => void
}

/** The downloaded file of a section, once it is whole. */
export const finishedFile = (sectionId: Id): DownloadInfo | undefined =>
  Object.values(store.state.download.downloadListInfo).find(
    ({ type, childId, status }) =>
      type === dl.dlcourse && status === dl.finish && sameId(childId, sectionId),
  )

const KINDS = {
  pdf: ['pdf', SectionType.document],
  audio: ['audio', SectionType.audio],
  video: ['video', SectionType.video],
  image: ['image', SectionType.picture],
} as const

/** The same record for every kind of file: it needs no database. */
async function placeOf({ childId, userId }: DownloadInfo): Promise<number | string> {
  const unsent = await keptPlace(childId).catch(() => undefined)
  if (unsent !== undefined) return unsent
  const rows = await OffCSDao.selectOffcsInfo({ id: childId }, userId).catch(() => undefined)
  return OffCSDao.dbAccessAdapter(rows)?.lessonLocation ?? 0
}

/** What a player needs to show a file of this phone; nothing when it isn't there or can't be shown here. */
export async function localMaterial(task: DownloadInfo): Promise<LocalMaterial | undefined> {
  const { url, userId, extention, childId, childName, resourceId } = task
  const kind = fileKind(extention || url.split('?')[0])
  const path = await openLocalFile(url, userId)
  if (!path || !(kind in KINDS)) return undefined
  const [player, sectionType] = KINDS[kind as keyof typeof KINDS]
  // The shell's own player reads the file itself; the page is given its content.
  const isNative = player === 'video' && isAndroid && Boolean(nativeObject('NativeBridge'))
  const address = isNative
    ? nativePath(path)
    : URL.createObjectURL(await fileOf(await entryAt(path)))
  const source = { src: address }
  return {
    player,
    ...(player === 'video' || player === 'audio' ? { sources: [source] } : { url: address }),
    keepPlace: (place: Place) =>
      void OffCSDao.addStudyTime(
        { id: childId, courseId: task.parentId, resourceId, ...place, studyTime: 0 },
        userId,
      ).catch(console.warn),
    section: {
      id: childId,
      resourceId: resourceId || childId,
      name: childName,
      sectionType,
      lessonLocation: await placeOf(task),
    },
    release: () => isNative || URL.revokeObjectURL(address),
  }
}
