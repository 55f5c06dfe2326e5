import type { StudyTaskProgress } from '@/store/home/messageTypes'
import { createOwnChange } from '@/store/ownChange'
import type { Id } from '@/store/records'
import { isSameWork } from './sameWork'

/** How works were before the member has changed or judged them. */
const former = createOwnChange<StudyTaskProgress>('homework')

const isAsBefore = (now: StudyTaskProgress, before: StudyTaskProgress): boolean =>
  isSameWork(now, before) &&
  (now.finishStatus ?? 0) === (before.finishStatus ?? 0) &&
  Number(now.score ?? 0) === Number(before.score ?? 0) &&
  (now.comments ?? '') === (before.comments ?? '')

/** Notes how a work was before the member has changed or judged it. `id`: its own one, or that of its task. */
export function noteWork(id: Id, before: StudyTaskProgress): void {
  const { title, content, attachmentId, finishStatus, score, comments } = before
  former.note(id, { title, content, attachmentId, finishStatus, score, comments })
}

/** Asks for it until it isn't as it was before. */
export const changedWork = (
  id: Id,
  ask: () => Promise<StudyTaskProgress>,
): Promise<StudyTaskProgress> => former.knownTo(ask, (now, before) => !isAsBefore(now, before), id)
