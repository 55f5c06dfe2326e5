/*
 * Remembers the last counted status and place of a section and lays them over answers that may be
 * older. noteProgress writes and upToDate reads under the same key, so both need the same pair of
 * ids. A count that finishes a section is also passed on for the whole course once nothing
 * required is left in it.
 */
import { rootVm } from '@/commons/session/setVm'
import { noteFinished } from '../own/finished'
import { createOwnDeeds } from '../own/ownDeeds'
import { type Id, sameId } from '../records'
import { sectionsOf } from './chapters'
import type { Place, Stretch } from './keptStudy'
import { isDone } from './learningOrder'
import type { CourseSection } from './types'

interface Progress {
  finishStatus: number
  lessonLocation: Place
}

/** What was counted last, by the ids of the course or subject and of the resource. */
const progress = createOwnDeeds<Progress>('progress')
/**
 * Ids become text, so 7 and '7' lead to the same entry.
 */
const nameOf = (courseId: Id, resourceId: Id) => `${courseId} ${resourceId}`

const UNDER_WAY = 1
export function noteProgress(
  {
    courseId,
    resourceId,
    lessonLocation,
  }: Pick<Stretch, 'courseId' | 'resourceId' | 'lessonLocation'>,
  counted: Partial<Progress> = {},
): void {
  const about = nameOf(courseId, resourceId)
  const { finishStatus } = counted
  // A counted place wins, even 0, as only null or undefined falls back to the section's. An
  // unknown status is left out instead of being noted as undefined: place 6 without a status gives
  // just { lessonLocation: 6 }.
  const changed = {
    lessonLocation: counted.lessonLocation ?? lessonLocation,
    ...(finishStatus !== undefined && { finishStatus }),
  }
  progress.note(about, changed, { finishStatus: UNDER_WAY })
  if (isDone(finishStatus) && isWhole(courseId, resourceId)) noteFinished(courseId)
}

/** Whether the course that was opened last is finished with that section. */
function isWhole(courseId: Id, resourceId: Id): boolean {
  const { courseInfo, courseChapters } = rootVm.$store.state.study
  // The section just counted is passed over, since the chapters may still hold its old status.
  // Optional ones hold nothing up.
  const isLeft = (one: CourseSection) =>
    one.required === 1 && !isDone(one.finishStatus) && !sameId(one.resourceId, resourceId)
  // The chapters are those of the open course, so they can't answer for any other id.
  return sameId(courseInfo.id, courseId) && !sectionsOf(courseChapters).some(isLeft)
}

/**
 * With status 2 and place '1' noted, an answer of 1 and '0' comes back as 2 and '1'.
 */
export const upToDate = <P extends Partial<Progress> | undefined>(
  courseId: Id,
  resourceId: Id,
  told: P,
): P => progress.laid(nameOf(courseId, resourceId), told)
