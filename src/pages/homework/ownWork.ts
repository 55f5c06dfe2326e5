import type { StudyTaskProgress } from '@/store/home/messageTypes'
import { createOwnDeeds } from '@/store/own/ownDeeds'

/** What the member has handed in, by the task and by the work: the next change begins with it. */
export const ownWorks = createOwnDeeds<StudyTaskProgress>('homework')
