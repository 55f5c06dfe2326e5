import { openObject } from '@/commons/links/objectKinds'
import { rootVm } from '@/commons/session/setVm'
import type { Id } from '@/store/records'
import { SectionType } from '@/store/study/types'

export type SectionPlayer = 'pdf' | 'image' | 'url' | 'audio' | 'video' | 'ebook'

export interface LearningItem {
  id: Id
  /** Of the exam, course, questionnaire ... that the item leads to. */
  resourceId: Id
  sectionType: number
}

const players: Partial<Record<number, SectionPlayer>> = {
  [SectionType.document]: 'pdf',
  [SectionType.picture]: 'image',
  [SectionType.url]: 'url',
  [SectionType.h5]: 'url',
  [SectionType.audio]: 'audio',
  [SectionType.video]: 'video',
  [SectionType.ebook]: 'ebook',
  [SectionType.microClass]: 'video',
}

/** `courseId` is empty in a subject, whose questionnaires stand by themselves. */
type Entry = (id: string, sectionId: string, courseId: string) => Promise<unknown>

const questionnaire: Entry = (id, sectionId, businessId) =>
  businessId
    ? rootVm.$store.dispatch('before_research', { id, businessId, sectionId })
    : openObject('questionnaire', id, { sectionId })

const entries: Partial<Record<number, Entry>> = {
  [SectionType.homework]: (id) => openObject('homework', id),
  [SectionType.exam]: (id, sectionId) => rootVm.$store.dispatch('before_exam', { id, sectionId }),
  [SectionType.course]: (id) => openObject('course', id),
  [SectionType.face]: (ftwofId) =>
    rootVm.$router.push({ name: 'activity-classes-list', query: { ftwofId } }),
  [SectionType.survey]: questionnaire,
  [SectionType.evaluation]: questionnaire,
  [SectionType.live]: (id) => openObject('live', id),
}

/** The player for a kind of item; nothing for one that opens a screen of its own. */
export const playerOf = (sectionType: number): SectionPlayer | undefined => players[sectionType]

/** Opens an item that has no player here. Entries tell the member themselves what went wrong. */
export async function openItem(
  { id, resourceId, sectionType }: LearningItem,
  courseId: Id = '',
): Promise<void> {
  const enter = entries[sectionType]
  await enter?.(String(resourceId), String(id), String(courseId)).catch(() => {})
}
