import type { Id } from '../records'

/** In the state of a step of the history: an attempt at this exam runs, or has run, in it. */
export const visitOf = (examId: Id) => ({ paperOf: String(examId) })

/** Where a member finds an exam, and begins it themselves. */
export const examPath = (examId: Id): string => `/activity/basic/exam/${encodeURIComponent(examId)}`
