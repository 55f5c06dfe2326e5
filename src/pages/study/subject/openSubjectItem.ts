/*
 * Picks the way to open a subject's item by its kind, and leaves playable ones to the caller.
 */
import { openItem, playerOf } from '@/components/study/openItem'
import { openPage } from '@/components/study/openPage'
import type { Id } from '@/store/records'
import { SectionType, type SubjectItem } from '@/store/study/types'
import { isPackage, openPackage } from '../components/openPackage'

type OpenedItem = Pick<SubjectItem, 'id' | 'resourceId' | 'name' | 'sectionType'> & {
  url?: string | undefined
  lessonLocation?: string | number | undefined
}

/** Opens an item of a subject. True: the screen itself is to play it. */
export async function openSubjectItem(item: OpenedItem, subjectId: Id): Promise<boolean> {
  // The first match decides: a package is opened as such even if playerOf knows its type. Openers
  // are awaited, so their failures reach the caller.
  if (item.sectionType === SectionType.url) await openPage(item, subjectId)
  else if (isPackage(item)) await openPackage(item, subjectId, { isOfSubject: 1 })
  else if (playerOf(item.sectionType)) return true
  else await openItem(item)
  return false
}
