import type { Id } from '../records'

/** In the state of a step of the history: an attempt at this exam runs, or has run, in it. */
export const visitOf = (examId: Id) => ({ paperOf: String(examId) })
