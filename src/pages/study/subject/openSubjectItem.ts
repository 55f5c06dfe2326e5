import { openItem, playerOf } from '@/components/study/openItem'
import { openPage } from '@/components/study/openPage'
import { rootVm } from '@/commons/session/setVm'
import type { Id } from '@/store/records'
import { SectionType, type SubjectItem } from '@/store/study/types'

type OpenedItem = Pick<SubjectItem, 'id' | 'resourceId' | 'name' | 'sectionType'> & {
  url?: string | undefined
}

/** Opens an item of a subject. True: the screen itself is to play it. */
export async function openSubjectItem(item: OpenedItem, subjectId: Id): Promise<boolean> {
  const { id, resourceId, name, url } = item
  const type = Number(item.sectionType)
  if (type === SectionType.url) {
    await openPage(item, subjectId)
    return false
  }
  if (type === SectionType.h5 && !url) {
    const query = { id, resourceId, name, courseId: subjectId, sectionType: 'scorm' }
    await rootVm.$router.push({ name: 'CourseUrl', query })
    return false
  }
  if (playerOf(type)) return true
  await openItem(item)
  return false
}
