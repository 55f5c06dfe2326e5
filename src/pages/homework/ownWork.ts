import type { StudyTaskProgress } from '@/store/home/messageTypes'
import { noteOwn, withOwn } from '@/store/withOwn'
import type { Id } from '@/store/records'
import { isSameWork } from './sameWork'

const kindOf = (id: Id) => `homework ${id}`

const isAsBefore = (now: StudyTaskProgress, before: StudyTaskProgress): boolean =>
  isSameWork(now, before) && (now.finishStatus ?? 0) === (before.finishStatus ?? 0)

/** Notes how a work was before the member has changed or judged it. `id`: its own one, or that of its task. */
export function noteWork(id: Id, before: StudyTaskProgress): void {
  const { title, content, attachmentId, finishStatus } = before
  noteOwn(kindOf(id), ['before'], { title, content, attachmentId, finishStatus })
}

/** Asks for it until it isn't as it was before. */
export const changedWork = (
  id: Id,
  ask: () => Promise<StudyTaskProgress>,
): Promise<StudyTaskProgress> =>
  withOwn(kindOf(id), ask, (now, _, before) => !isAsBefore(now, before as StudyTaskProgress))
