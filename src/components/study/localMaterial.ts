import { entryAt, fileOf, nativePath, openLocalFile } from '@/commons/download/files'
import { type DownloadInfo, isFileOf } from '@/commons/download/queue'
import { settings } from '@/commons/session/settings'
import { OffCSDao } from '@/dao/study/course/OffCSDao'
import { isAndroid } from '@/platform/env'
import { nativeObject } from '@/platform/shell'
import { sameId } from '@/store/records'
import { store } from '@/store/store'
import { type Place, placeIn } from '@/store/study/keptStudy'
import { type ToldPlace, askPlace } from '@/store/study/countedPlace'
import { SectionType } from '@/store/study/types'
import { fileKind } from '../documents/fileKind'
import type { LearningItem, SectionPlayer } from './openItem'
import type { Material } from './sectionMaterial'

const { dl } = settings()

export interface LocalMaterial extends Material {
  section: {
    id: string
    resourceId: string
    name: string
    sectionType: number
    lessonLocation: Place
  }
  /** Gives the file back to the phone. */
  release: () => void
}

/** The downloaded file of a section, once it is whole: without a network an outdated one, too. */
export const finishedFile = ({
  id,
  resourceId,
}: Pick<LearningItem, 'id' | 'resourceId'>): DownloadInfo | undefined =>
  Object.values(store.state.download.downloadListInfo).find(
    (task) =>
      task.type === dl.dlcourse &&
      task.status === dl.finish &&
      sameId(task.childId, id) &&
      (isFileOf(task, resourceId) || !navigator.onLine),
  )

const KINDS = {
  pdf: ['pdf', SectionType.document],
  audio: ['audio', SectionType.audio],
  video: ['video', SectionType.video],
  image: ['image', SectionType.picture],
  document: ['ebook', SectionType.document],
} as const

/** The place that the back end has for a downloaded section, if it tells in time. */
export async function placeThere(task: DownloadInfo): Promise<ToldPlace | undefined> {
  if (task.type !== dl.dlcourse || !navigator.onLine) return undefined
  const { parentId: courseId, resourceId } = task
  return askPlace({ courseId, resourceId })()
}

/** The same record for every kind of file: it needs no database. It outlives the study that was sent. */
async function placeHere({ childId, userId }: DownloadInfo): Promise<Place> {
  const rows = await OffCSDao.selectOffcsInfo({ id: childId }, userId).catch(() => undefined)
  return OffCSDao.dbAccessAdapter(rows)?.lessonLocation ?? 0
}

/** The phone's own player and readers open the file themselves; the page is given its content. */
async function addressOf(path: string, player: SectionPlayer): Promise<string> {
  if (player === 'ebook') return path
  const isNative = player === 'video' && isAndroid && nativeObject('NativeBridge')
  return isNative ? nativePath(path) : URL.createObjectURL(await fileOf(await entryAt(path)))
}

/**
 * What a player needs to show a file of this phone; nothing when it isn't there or can't be shown here.
 * `there` is the place that the back end has.
 */
export async function localMaterial(
  task: DownloadInfo,
  there?: Place,
): Promise<LocalMaterial | undefined> {
  const { url, userId, extention, childId, childName, resourceId } = task
  const kind = fileKind(extention || url.split('?')[0])
  const path = await openLocalFile(url, userId)
  if (!path || !(kind in KINDS)) return undefined
  const [player, sectionType] = KINDS[kind as keyof typeof KINDS]
  const place = there ?? (await placeHere(task))
  const lessonLocation = (await placeIn(childId, place).catch(() => place)) ?? place
  const address = await addressOf(path, player)
  const source = { src: address }
  return {
    player,
    ...(player === 'video' || player === 'audio' ? { sources: [source] } : { url: address }),
    ...(player === 'ebook' && { path }),
    keepPlace: (reached) =>
      void OffCSDao.addStudyTime(
        { id: childId, courseId: task.parentId, resourceId, ...reached, studyTime: 0 },
        userId,
      ).catch(console.warn),
    section: {
      id: childId,
      resourceId: resourceId || childId,
      name: childName,
      sectionType,
      lessonLocation,
    },
    release: () => URL.revokeObjectURL(address),
  }
}
