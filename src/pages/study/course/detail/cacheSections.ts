import { isOwners, ownerId } from '@/commons/download/queue'
import { memberKnown } from '@/commons/session/memberKnown'
import { settings } from '@/commons/session/settings'
import type { Id } from '@/store/records'
import { store } from '@/store/store'
import type { CourseSection } from '@/store/study/types'
import type { SectionFile } from './sectionFile'

const { dl } = settings()

export interface CacheResult {
  /** The sections that are in the download queue now. */
  taken: Id[]
  /** Why the file of another one could not be found. */
  failure?: unknown
}

/** Hands the files of some sections of the open course to the download queue. */
export async function cacheSections(
  sections: CourseSection[],
  read: (section: CourseSection) => Promise<SectionFile>,
): Promise<CacheResult> {
  const { courseInfo, courseChapters } = store.state.study
  const { id: courseId = '', name, cover } = courseInfo
  const order = courseChapters.flatMap((one) => one.courseChapterSections.map(({ id }) => id))
  await memberKnown()
  const userId = ownerId()
  const files = await Promise.allSettled(sections.map(read))
  if (!isOwners({ userId })) return { taken: [] }

  async function take(section: CourseSection, file: SectionFile) {
    const downSection = {
      parentId: String(courseId),
      parentName: name ?? '',
      cover: cover ?? '',
      childId: String(section.id),
      childName: section.name,
      resourceId: String(section.resourceId),
      url: file.url,
      extention: file.extention,
      total: file.size,
      index: order.indexOf(section.id),
    }
    const isTaken = await store.dispatch('startDownload', { downSection, type: dl.dlcourse })
    if (!isTaken) return []
    const { id, resourceId, lessonLocation = 0 } = section
    const offInfo = {
      id: String(id),
      courseId: String(courseId),
      resourceId: String(resourceId),
      lessonLocation,
    }
    // The file is good without it: studying makes the record, too.
    await store
      .dispatch('insertOffInfo', { offInfo, userId, type: dl.dlcourse })
      .catch(console.warn)
    return [id]
  }

  // All at once, so that the queue asks about mobile data only once.
  const taken = await Promise.all(
    files.map((file, index) =>
      file.status === 'fulfilled' ? take(sections[index]!, file.value) : [],
    ),
  )
  if (taken.flat().length) store.dispatch('offlineCount', courseId).catch(() => {})
  const failed = files.find((file) => file.status === 'rejected')
  return { taken: taken.flat(), failure: failed?.reason }
}
