import type { Route } from './kernel/kernel'
import { certificateRoutes } from './records/certificates'
import { favouriteRoutes } from './records/favourites'
import { joinedRoutes } from './records/joined'
import { learningRecordRoutes } from './records/learning'
import { createHistory } from './records/history'

/** What members learned, collected and earned. */
export function createState() {
  const { studies, logs } = createHistory(Date.now())
  return {
    studies,
    logs,
    /** Live sessions that their lecturers have taken back. */
    revoked: new Set<string>(),
    /** Knowledge that the learner has uploaded. */
    uploads: new Set(
      [2, 5, 9, 12, 15, 18, 21, 24, 27, 30, 33, 36, 43, 44].map((number) => `knowledge-${number}`),
    ),
  }
}

export const routes: Route[] = [
  ...certificateRoutes,
  ...favouriteRoutes,
  ...joinedRoutes,
  ...learningRecordRoutes,
]
