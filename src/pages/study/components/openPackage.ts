import { vouchFor } from '@/commons/links/vouched'
import { rootVm } from '@/commons/session/setVm'
import type { Id } from '@/store/records'
import { SectionType } from '@/store/study/types'

interface Section {
  id: Id
  resourceId: Id
  name: string
  sectionType: number
  url?: string | undefined
  lessonLocation?: string | number | undefined
}

/** A package of pages brings a catalogue of its own; a single page has an address. */
export const isPackage = ({ sectionType, url }: Section): boolean =>
  sectionType === SectionType.h5 && !url

/** Opens a package at the page that the member has come to. */
export async function openPackage(
  { id, resourceId, name, lessonLocation: location }: Section,
  courseId: Id,
  more: { preview?: number; isOfSubject?: number } = {},
): Promise<void> {
  const query = { id, resourceId, name, courseId, sectionType: 'scorm', location, ...more }
  await rootVm.$router.push({ name: 'CourseUrl', query, state: vouchFor(String(resourceId)) })
}
