import { createOwnDeeds } from '../own/ownDeeds'
import type { WorkToAudit } from './messageTypes'

/** Homework that the member has just judged doesn't wait for them any more. */
export const ownReviews = createOwnDeeds<WorkToAudit>('review')
