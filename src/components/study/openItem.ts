import { rootVm } from '@/commons/setVm'
import type { Id } from '@/store/records'
import { SectionType } from '@/store/study/types'

export type SectionPlayer = 'pdf' | 'image' | 'url' | 'audio' | 'video' | 'ebook'

export interface LearningItem {
  id: Id
  /** Of the exam, course, questionnaire ... that the item leads to. */
  resourceId: Id
  sectionType: number | string
}

interface Target {
  id: string
  sectionId: string
  /** The course that the item stands in; empty in a subject. */
  courseId: string
}
type Entry = (target: Target) => Promise<unknown>

const questionnaire: Entry = ({ id, sectionId, courseId: businessId }) => {
  const { dispatch } = rootVm.$store
  if (!businessId) return dispatch('research_activity_access', { researchQuestionaryId: id })
  const research = { id, businessId, sectionId }
  return dispatch('before_research', research)
}

/** What each kind of learning item opens: a player of the screen, or an entry of its own. */
const kinds = new Map<number, SectionPlayer | Entry>([
  [SectionType.document, 'pdf'],
  [SectionType.picture, 'image'],
  [SectionType.url, 'url'],
  [SectionType.h5, 'url'],
  [SectionType.audio, 'audio'],
  [SectionType.video, 'video'],
  [SectionType.ebook, 'ebook'],
  [SectionType.microClass, 'video'],
  [
    SectionType.homework,
    ({ id }) => {
      const member = encodeURIComponent(rootVm.global.currentUser?.id ?? '')
      return rootVm.$router.push(`/workDetails/null/${encodeURIComponent(id)}?memberId=${member}`)
    },
  ],
  [
    SectionType.exam,
    ({ id, sectionId }) => {
      const exam = { id, sectionId }
      return rootVm.$store.dispatch('enterSectionExam', exam)
    },
  ],
  [SectionType.course, ({ id }) => rootVm.$store.dispatch('validateCourseInfo', { courseId: id })],
  [
    SectionType.face,
    ({ id: ftwofId }) => rootVm.$router.push({ name: 'activity-classes-list', query: { ftwofId } }),
  ],
  [SectionType.survey, questionnaire],
  [SectionType.evaluation, questionnaire],
  [SectionType.live, ({ id }) => rootVm.$store.dispatch('goGenseeInspect', { id })],
])

/** The player for a kind of item; nothing for one that opens a screen of its own. */
export function playerOf(sectionType: number | string): SectionPlayer | undefined {
  const kind = kinds.get(Number(sectionType))
  return typeof kind === 'string' ? kind : undefined
}

/**
 * Opens an item of a course, a subject or a level map. Resolves with the player that the screen is to
 * show, or with nothing once the item's own entry has been asked. Entries tell the member themselves
 * what went wrong.
 */
export async function openItem(
  { id, resourceId, sectionType }: LearningItem,
  courseId: Id = '',
): Promise<SectionPlayer | undefined> {
  const kind = kinds.get(Number(sectionType))
  if (typeof kind !== 'function') return kind
  const target = { id: String(resourceId), sectionId: String(id), courseId: String(courseId) }
  await kind(target).catch(() => {})
  return undefined
}
